const test = require('node:test');
const {Game} = require('./game.js');

test('from the first start to the hub of an own company', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {scene: 'story-hub-first-day'});
  await game.finish();
});
