// The game in the engine of iPhones (webkit.js).
const assert = require('node:assert');
const test = require('node:test');
const {Game} = require('./game.js');

const Blind = 'this WebKit draws nothing in a worker';
const hasBegun = `document.querySelector('main')?.hidden`;

// On Linux the engine itself crashes now and then, and mostly leaves its driver without an answer. Only if that happens
// twice is it the game's fault.
const play = (name, steps) => test(name, {timeout: 500e3}, async t => {
  const hasCrashed = error => {
    if (!error.message.includes('page crash')) throw error;
  };
  const patience = new Promise(done => setTimeout(done, 240e3).unref());
  const isDone = await Promise.race([steps(t).then(() => true, hasCrashed), patience]);
  if (!isDone) await steps(t);
});

play('the game starts on iPhones', async t => {
  const {browser, page} = await Game.start(t, {engine: 'webkit', robot: false});
  if (!browser.drawsInWorkers) return t.skip(Blind);
  await page.until(hasBegun, 170);
});

play('who leaves the game for another page in Safari, and opens it again, goes on', async t => {
  const game = await Game.start(t, {engine: 'webkit', profile: 'starter'}), {page} = game;
  if (!game.browser.drawsInWorkers) return t.skip(Blind);
  await game.play('tap dailyLoginButton', 'tap claimButton');
  const before = await game.cash();
  await page.go(`${game.address}icon-512.png`);
  await page.until(`location.pathname === '/icon-512.png'`);
  await page.go(game.address);
  await page.until(hasBegun, 120);
  assert.equal(await game.cash(), before);
});

play('a picture that an iPhone takes away while it is drawn comes back', async t => {
  const game = await Game.start(t, {engine: 'webkit', profile: 'career'});
  if (!game.browser.drawsInWorkers) return t.skip(Blind);
  await game.play('home');
  await game.losePicture();
  await game.play('wait 3', 'home', 'check');
});
