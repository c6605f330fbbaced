import type { OtaStrategy } from '../../src/core/records/home.ts';

/** An offer for the gateway of one of the smaller homes. */
export const sampleFirmware = (): OtaStrategy[] => [
  {
    deviceCode: '861500041002001',
    otaFlg: '0',
    autoOta: '0',
    statusProgress: '0',
    otaList: [
      { otaId: 71, otaDesc: '1. 提升信号弱时的连接稳定性\n2. 修复已知问题', otaProcess: '2', popupFlg: '1' },
    ],
  },
];
