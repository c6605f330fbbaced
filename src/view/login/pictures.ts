import apple from '@mdi/svg/svg/apple.svg' with { loader: 'text' };
import wechat from '@mdi/svg/svg/wechat.svg' with { loader: 'text' };
import { addPictures } from '../../ui/picture/pictures';

addPictures({ icon_wechat: wechat, icon_apple: apple });
