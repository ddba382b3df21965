const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const balances = async game => /^backend .*$/m.exec(await game.play('state'))[0];

test('a phone that closes files while it sleeps gets the game back by itself', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {profile: 'career'});
  const {page} = game, before = await balances(game);
  await page.until('performance.now() > 20000');
  await page.run('window.isOld = true');
  await page.runInGame('for (const {handle} of files.all()) handle.close(); 0');
  await game.type('tap settingsButton\ntap MPHToggle\n');
  await page.until('!window.isOld');
  assert.equal(await balances(game), before);
});
