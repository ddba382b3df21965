const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

test('a phone that closes files while it sleeps gets the game back as it was', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {profile: 'career'});
  const {page} = game;
  await game.play('tap missionsBtn');
  await page.run('window.isSame = true');
  await page.hide();
  await page.runInGame('for (const {handle} of storage.files) handle.close(); 0');
  await page.show();
  await game.play('tap QuickMissionBtn', 'home', 'check');
  assert(await page.run('window.isSame'));
});
