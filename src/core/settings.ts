/**
 * Everything that differs between the places this app runs at: hosts, keys, phone numbers.
 * The values below are those of development, where `cloud/` stands in for every server.
 */
const development = {
  /** Base addresses without a trailing slash; `UrlService` says which is used for what. */
  hostServer: [
    'http://localhost:8101',
    'http://localhost:8101',
    'http://127.0.0.1:8101',
    'http://127.0.0.1:8101',
    'http://localhost:8101',
    'http://localhost:8101',
  ],
  /** A failed request to an address that contains this text raises the network alert. */
  cloudDomain: 'localhost:8101',
  packageId: 'com.corveltamsen.vantro2',
  apiKey: 'developmentkey000000000',
  /** Sent as the app's version until the phone has told it. */
  defaultVersion: '2.1.99.190508_alpha',
  /** Geocoding and reverse geocoding. */
  mapHost: 'http://127.0.0.1:8101',
  BMAP_API_KEY: 'developmentmapkey000000000000000',
  /** The pictures of the map view, and the coordinates that they are drawn in. */
  mapTiles: 'http://127.0.0.1:8101/tiles/{z}/{x}/{y}.svg',
  mapTilesSystem: 'GCJ02' as 'GCJ02' | 'WGS84' | 'BD09',
  /** The app's page in the phone's store, opened by the version alerts on iOS. */
  iosUpgradeUrl: 'itms-apps://apps.example/app/vantro2',
  /** What the codes on the about page hold. After a change run `node scripts/download-codes.ts`. */
  downloadAddresses: { release: 'https://download.example/app', debug: 'https://download.example/app-test' },
  /** The document that the PDF viewer shows. Its server must let other origins read it. */
  pdfAddress: 'http://127.0.0.1:8101/documents/sample.pdf',
  pushAddress: 'https://push.example/v3/push',
  /** Development builds add "_alpha" to the iOS version instead of "_release". */
  isDevelopmentBuild: true,
  /** Where pillows send what they measure: a bare host name or IPv4 address. Development builds name the second. */
  pillowHost: 'pillow.example',
  pillowDevelopmentHost: 'pillow-dev.example',
  serviceHotline: '400-000-0000',
  /**
   * The hotline with its extension, which the phone dials after a pause: for a faulty unit, and where the sign-in has
   * brought no hotline.
   */
  defaultHotline: '400-000-0000,1',
  /** The 46 characters that requests to the service-order server are signed with. */
  serviceSalt: '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJ',
  /** Where the weather is taken from while the user has no home, and where a home starts without the phone's position. */
  defaultPlace: {
    lat: 30.2656,
    lng: 120.1364,
    regionCode: '330106',
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
    street: '浙大路',
    inEnglish: { province: 'Zhejiang', city: 'Hangzhou', district: 'Xihu', street: 'Zheda Road' },
  },
} as const;

/** `npm start` runs the stand-in at the port after the app's, wherever there was room for both. */
const served = (): typeof development =>
  JSON.parse(JSON.stringify(development).replaceAll(':8101', `:${Number(location.port) + 1}`));

/** `npm run build` puts the text of a settings file here. */
declare const RELEASE_SETTINGS: string | undefined;
/** There is one while `ng serve` runs. */
declare const IS_SERVED: boolean | undefined;

const ofThisMachine = () => (typeof IS_SERVED === 'undefined' ? development : served());

export const settings: typeof development =
  typeof RELEASE_SETTINGS === 'string' ? JSON.parse(RELEASE_SETTINGS) : ofThisMachine();
