const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

// As the backend keeps it.
const cash = async game => Number(/^backend +(\d+) cash/m.exec(await game.play('state'))[1]);

test('pay is kept, though the browser is killed with the slip on the screen', {timeout: 540e3}, async t => {
  const game = await Game.start(t, {profile: 'next-door'});
  const before = await cash(game);
  await game.play(
    'tap missionsBtn', 'tap QuickMissionBtn', 'tap startButton', 'tap continueMissionPopUpPanel/continueButton',
    'board', 'visit goal', 'tap skipParkingButton', 'tap TravelDeliveryPanel/continueButton',
    'see MissionCompletePanel 60');
  await game.restart();
  assert(await cash(game) > before, 'the next start finds the pay');
});
