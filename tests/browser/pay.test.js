const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const cash = async game => Number(/cash (\d+)/.exec(await game.play('state'))[1]);

test('pay is kept, though the browser is killed with the slip on the screen', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {profile: 'career'});
  const before = await cash(game);
  await game.restart();
  assert(await cash(game) > before);
});
