/*
 * Answers two paths with one placeholder handler, which logs the requested method and returns flag
 * 0 with an empty list.
 */
import { Plain, type CloudRequest, type Handlers } from '../routing.ts';

const serviceOrders = ({ log, path, query }: CloudRequest) => {
  log(`${path}?method=${query['method']} is not built yet`);
  return new Plain(JSON.stringify({ flag: 0, data: [] }), 'application/json');
};

export const outsidePaths: Handlers = {
  'GET /REZIVOR/WxHttpAction.action': serviceOrders,
  'GET /REZIVOR/TIRO2HttpAction.action': serviceOrders,
};
