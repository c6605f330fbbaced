import { TestBed } from '@angular/core/testing';
import { bindingFixture, ok, pass } from '../../testing/binding-fixture';
import { RoomChoice } from './room-choice';

const ROOMS = '/api/apphome/homes/3/groups';

it('offers no rooms while they are not known, and has the new one chosen once they are', async () => {
  const fixture = bindingFixture(RoomChoice);
  const study = { groupId: 4, groupName: '书房' };
  const state = () => [rooms.roomList(), rooms.hasFailed(), rooms.chosen()];
  const rooms = TestBed.inject(RoomChoice);
  fixture.answers[`GET ${ROOMS}`] = { code: '500' };
  rooms.open(3);
  expect(state()).toEqual([undefined, false, undefined]);
  await pass();
  expect(state()).toEqual([undefined, true, undefined]);

  fixture.answers[`GET ${ROOMS}`] = ok({ groupList: [study] });
  await rooms.load();
  rooms.chosen.set(rooms.roomList()![0]);
  fixture.answers[`POST ${ROOMS}`] = ok({ groupId: 5 });
  delete fixture.answers[`GET ${ROOMS}`];
  await rooms.create('客房');
  await pass();
  expect(state()).toEqual([undefined, true, undefined]);

  const guests = { groupId: 5, groupName: '客房' };
  fixture.answers[`GET ${ROOMS}`] = ok({ groupList: [study, guests] });
  await rooms.load();
  expect(state()).toEqual([[study, guests], false, guests]);
});
