/*
 * Checks that MonitorRoom drops an answer overtaken by a newer question. The older question is
 * held at its second request, the newer one runs to its end, and only then is the older one
 * released.
 */
import { TestBed } from '@angular/core/testing';
import { RoomRequests } from '../rooms/room-requests';
import { MonitorRoom } from './monitor-room';

it("shows the room of the newest question, whatever an older one's answer says", async () => {
  const boxList = [{ boxCode: 'B1', deviceType: '9' }];
  const room = (groupName: string) => ({ groupId: 3, groupName, boxList });
  let answerLate!: () => void;
  const late = new Promise((resolve) => (answerLate = () => resolve(room('书房'))));
  const requests = {
    getRooms: vi.fn(async () => ({ groupList: [room('书房')] })),
    getRoom: vi.fn(() => late),
  };
  TestBed.configureTestingModule({
    providers: [MonitorRoom, { provide: RoomRequests, useValue: requests }],
  });
  const monitorRoom = TestBed.inject(MonitorRoom);
  const address = { homeId: 1, boxCode: 'B1' };
  const older = monitorRoom.getRoomData(address);
  // Without this wait the older question could reach getRoom after the mock has changed, and would
  // not get the late answer.
  await vi.waitFor(() => expect(requests.getRoom).toHaveBeenCalled());
  requests.getRooms.mockResolvedValue({ groupList: [room('茶室')] });
  requests.getRoom.mockResolvedValue(room('茶室'));
  await monitorRoom.getRoomData(address);
  answerLate();
  // The older question must have finished, or the check would come before it could overwrite the
  // room.
  await older;
  expect(monitorRoom.room()?.groupName).toBe('茶室');
});
