import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { CommonService } from '../../services/common.service';
import { MenuComponent } from '../../ui/menu/menu.component';
import '../../ui/picture/common-pictures';
import { PictureComponent } from '../../core/picture/picture.component';
import { WheelPickers } from '../../ui/wheel-picker/wheel-pickers';
import { chainedBy, chainedWheels } from '../../ui/wheel-picker/wheels';

const REGIONS: Record<string, string[]> = {
  '': ['江苏省', '上海市', '浙江省', '安徽省', '福建省'],
  浙江省: ['杭州市', '宁波市', '温州市'],
  上海市: ['上海城区'],
  上海城区: ['黄浦区', '徐汇区', '静安区'],
  杭州市: ['上城区', '拱墅区', '滨江区', '西湖区', '萧山区', '余杭区'],
  宁波市: ['海曙区', '鄞州区'],
};
const below = (chosen: readonly string[]) => REGIONS[chosen.at(-1) ?? ''] ?? [];

@Component({
  selector: 'app-overlay-parts',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MenuComponent, PictureComponent],
  templateUrl: './overlay-parts.component.html',
})
export class OverlayPartsComponent extends BaseComponent {
  private readonly wheelPickers = inject(WheelPickers);
  protected readonly region = signal(['浙江省', '杭州市', '西湖区']);
  protected readonly answer = signal('');

  protected readonly hasMenu = signal(false);
  private readonly commonService = inject(CommonService);

  protected readonly others: Record<string, () => unknown> = {
    Alert: () => this.showAlert('阁楼空调机组已离线，请检查电源和信号'),
    Confirm: () => this.showConfirm('确定要删除这个场景吗？'),
    'Custom confirm': () =>
      this.showCustomConfirm({
        title: '滤网清洗提醒',
        message: '滤网到了清洗的时间，\n不清洗会影响空调过滤空气的效果',
        left: '清洗完毕',
        right: '预约清洗',
      }),
    Prompt: () =>
      this.showPrompt('房间名称', {
        field: { label: '房间名称', placeholder: '请输入房间名称', value: '书房' },
      }),
    Notice: () => this.showNotice('操作成功'),
    Toast: () => this.commonService.showToast('操作成功。'),
    Loader: () => this.showLoader('正在登录中...', 3000),
    Menu: () => this.hasMenu.set(true),
  };
  protected readonly names = Object.keys(this.others);

  protected async askRegion(): Promise<void> {
    const choice = await this.wheelPickers.ask({
      title: '所在地区',
      wheels: chainedWheels(['省', '市', '区'], below, this.region()),
      turned: chainedBy(below),
      accept: (chosen) => chosen.every(({ text }) => text),
    });
    if (choice) this.region.set(choice.map(({ text }) => text));
  }

  protected async askDate(): Promise<void> {
    const limits = { earliest: new Date(1920, 0, 1), latest: new Date() };
    const date = await this.wheelPickers.askDate('生日', new Date(1990, 5, 15), limits);
    this.answer.set(date?.toDateString() ?? '');
  }

  protected async askTime(): Promise<void> {
    this.answer.set((await this.wheelPickers.askTime('时间', '07:30')) ?? '');
  }

  protected async askVisit(): Promise<void> {
    const choice = await this.wheelPickers.ask({
      title: '上门时间',
      place: 'middle',
      wheels: [
        { label: '日期', entries: ['2019年05月09日', '2019年05月10日', '2019年05月11日'], chosen: 0 },
        { label: '时段', entries: [' 8:30~12:00', ' 13:00~18:30'], chosen: 0 },
      ],
    });
    this.answer.set(choice?.map(({ text }) => text).join('') ?? '');
  }
}
