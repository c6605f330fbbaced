import type { GatewayRecord } from '../../src/core/records/home.ts';
import type { IuStatusRecord } from '../../src/core/records/unit.ts';
import { currentTime } from '../clock.ts';
import { gatewaysOf } from '../devices-of.ts';
import { buildSample, type GatewaySketch, type Sample, type UnitSketch } from './build.ts';

/** A gateway as it was fitted, with the indoor units that a search finds behind it and what they report then. */
export interface Installation {
  gateway: GatewayRecord;
  statuses: IuStatusRecord[];
}

export interface BindingState {
  /** By the gateway's code, whether a home has it or not. */
  installations: Record<string, Installation>;
  /** How often a gateway's report, its search and its synchronisation are answered with "not yet" first. */
  notYetAnswers: number;
  /** What gateways were told to do, by kind, gateway and time: how often it was asked about, and which accessories answered. */
  errands: Record<string, { asked: number; plcCodeList?: string[] }>;
  /** The gateways whose units were found and are not saved yet. */
  beingNamed: string[];
  /** These accessories miss their next synchronisation. */
  unpoweredAccessories: string[];
}

/** What waits to be bound, by the codes that a person scans or types. */
export const spareCodes = {
  oneUnit: '861500049000001',
  threeUnits: '861500049000002',
  wifiMonitor: '246810',
  accessories: {
    'lamp switch, one way': 'AB0002A1B2C3D40002',
    'lamp switch, two ways': 'AB0003A1B2C3D40003',
    'lamp switch, three ways': 'AB0004A1B2C3D40004',
    'lamp switch, four ways': 'AB0005A1B2C3D40005',
    curtain: 'AB0006A1B2C3D40006',
    'double curtain': 'AB0007A1B2C3D40007',
    'socket, 10 A': 'AB0008A1B2C3D40008',
    'socket, 16 A': 'AB0009A1B2C3D40009',
    'scene panel': 'AB000DA1B2C3D4000D',
  },
  failsOnce: 'AB0008A1B2C3D4FFFF',
};

const unnamed = (...models: UnitSketch['model'][]) =>
  models.map((model, index): UnitSketch => ({ name: `空调${index + 1}`, model, status: { iu28Onoff: 0 } }));

const fitted: GatewaySketch[] = [
  { code: spareCodes.oneUnit, name: '', units: unnamed('duct') },
  { code: spareCodes.threeUnits, name: '', units: unnamed('comfort', 'duct', 'cassette'), accessories: [] },
  // A sample home has these two, but has not searched them yet.
  { code: '861500041003001', name: '', units: unnamed('comfort', 'duct') },
  { code: '861500041003002', name: '', units: unnamed('cassette') },
];

function installationsOf({ homes, units }: Sample): BindingState['installations'] {
  const gateways = gatewaysOf(homes);
  return Object.fromEntries(
    gateways.map((gateway) => {
      const statuses = (gateway.iuList ?? []).map(({ iuId }) => units[iuId.toUpperCase()]);
      return [gateway.tiroCode, structuredClone({ gateway, statuses })];
    }),
  );
}

/** The installations of the sample homes are among them, so that one that was released can be bound again. */
export function sampleBinding(sample: Sample): BindingState {
  const members = [{ userId: 0, userName: '' }];
  const spare = installationsOf(
    buildSample([{ id: 0, name: '', place: {}, members, gateways: fitted }], currentTime()),
  );
  spare[spareCodes.threeUnits].gateway.versionModbusProtocol = 10;
  return {
    installations: { ...installationsOf(sample), ...spare },
    notYetAnswers: 2,
    errands: {},
    beingNamed: [],
    unpoweredAccessories: [spareCodes.failsOnce.slice(6)],
  };
}
