/** A device as the speech engine knows it. Its commands name it by the same id and type. */
export interface VoiceDeviceEntry {
  wifiID: string;
  deviceID: string;
  deviceType: string;
  nickName: string;
}

/** The `deviceType` of every indoor unit. */
export const UNIT_TYPE = '013';

/** The `sort` of an answer that holds commands for devices. */
export const SMART_HOME = 'SMART_HOME';

/** One answer of the engine. */
export interface SpeechResult {
  /** The text "false" in an error answer. */
  success?: boolean | string;
  /** The sentence that was heard, or what went wrong. */
  speechResult?: string;
  /** A `SemanticResult` as JSON in single quotes; empty when nothing was understood. */
  semanticResult?: string;
}

export interface SemanticResult {
  sort?: string;
  /** What the engine would say in reply. */
  ttscontent?: string;
  data?: SemanticCommand[];
}

export interface SemanticCommand {
  deviceType: string;
  deviceID: string;
  /** The number of pairs, then each pair's code and value: "2,9,1,12,26". */
  command: string;
}

export const errorAnswer = (reason: string): SpeechResult => ({ success: 'false', speechResult: reason });

export const isErrorAnswer = (answer: SpeechResult) => String(answer.success) === 'false';

export interface SpeechEngine {
  /** Tells it the devices that its commands may name. */
  report(serialNum: string, devices: VoiceDeviceEntry[]): Promise<unknown>;
  /** Starts to listen, and returns the way to end it. An error may be answered before that end. */
  listen(serialNum: string, answer: (result: SpeechResult) => void): () => void;
}
