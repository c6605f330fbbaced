import { roomNameFault } from './create-room.modal';

const rooms = (count: number) => Array.from({ length: count }, (_, index) => ({ groupName: `Room${index}` }));

it.each([
  ['', 32, '家庭下的房间数量已达上限'],
  ['主卧', 31, undefined],
  ['', 1, '房间名称不能为空'],
  ['主卧 ', 1, '不支持输入特殊符号'],
  ['Room0', 1, '房间名称重复，请修改名称'],
  ['room0', 1, undefined],
])('the name "%s" among %i other rooms: %s', (name, count, fault) => {
  expect(roomNameFault(name, rooms(count))).toBe(fault);
});
