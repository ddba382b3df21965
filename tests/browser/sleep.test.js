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

test('a picture that the phone takes away while it is drawn comes back', {timeout: 480e3}, async t => {
  const game = await Game.start(t, {profile: 'career'});
  await game.play('home');
  // The browser tells later that its chip's process has ended.
  await game.losePicture(`const request = new XMLHttpRequest();
    request.open('POST', robot.address, false);
    request.send('send Browser.crashGpuProcess')`);
  await game.play('wait 3', 'home', 'check');
});
