import type { OtaItem, OtaStrategy } from '../../src/core/records/home.ts';

const offer = (deviceCode: string, item: OtaItem): OtaStrategy => ({
  deviceCode,
  deviceType: '1',
  otaFlg: '0',
  autoOta: '0',
  statusProgress: '0',
  otaList: [item],
});

/** One offer that is made unasked, one still to be downloaded, and one for a gateway's own firmware alone. */
export const sampleFirmware = (): OtaStrategy[] => [
  offer('861500041002001', {
    otaId: 71,
    otaType: '1',
    otaDesc: '1. 提升信号弱时的连接稳定性\n2. 修复已知问题',
    otaProcess: '2',
    popupFlg: '1',
  }),
  offer('861500041071001', {
    otaId: 72,
    otaType: '1',
    otaDesc: '支持更多智能家居硬件',
    otaProcess: '1',
    popupFlg: '0',
  }),
  offer('861500041071002', {
    otaId: 73,
    otaType: '4',
    otaDesc: '缩短空调的响应时间',
    otaProcess: '3',
    popupFlg: '0',
  }),
];
