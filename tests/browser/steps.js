// What pages of chromium.js, firefox.js and webkit.js have in common: the steps that come down to others.
const fs = require('fs');

const pause = seconds => new Promise(done => setTimeout(done, seconds * 1000));

// A page that is about to load anew leaves a question without an answer.
const Unanswered = new RegExp('navigated or closed|context was destroyed|find default execution context|' +
  'Could not parse script result|before the unload');

class Steps {
  log = [];  // {level, text}: what page and workers have written, and errors that nobody caught
  onLog = () => {};
  beforeWorkers = '';  // what the game's worker runs first

  // What a web server hands out to this page for a file.
  readSite(file) { return fs.promises.readFile(file); }

  note(level, text) {
    this.log.push({level, text});
    this.onLog(level, text);
  }

  async tap(x, y, seconds = 0.1) {
    await this.down(0, x, y);
    await pause(seconds);
    await this.up(0);
  }

  async swipe(fromX, fromY, toX, toY, seconds = 0.3) {
    const Parts = 12;
    await this.down(0, fromX, fromY);
    for (let i = 1; i <= Parts; ++i) {
      await pause(seconds / Parts);
      await this.move(0, fromX + (toX - fromX) * i / Parts, fromY + (toY - fromY) * i / Parts);
    }
    await this.up(0);
  }

  // Called as on the keyboard: Escape, Enter, Backspace, Left, W, 1, F3 …
  async key(name, seconds = 0.05) {
    await this.press(name);
    await pause(seconds);
    await this.release(name);
  }

  // Until the expression is true in the page.
  async until(expression, seconds = 60) {
    for (const end = Date.now() + seconds * 1000; Date.now() < end; await pause(0.1)) {
      const answer = await this.run(expression).catch(error => {
        if (!Unanswered.test(error.message)) throw error;
      });
      if (answer) return;
    }
    throw new Error(`after ${seconds} s still not: ${expression}`);
  }

  wait(seconds) { return pause(seconds); }

  // A step in words, as in chromium.js.
  async take(line) {
    const [name, ...values] = line.split(/\s+/);
    if (typeof this[name] !== 'function') throw new Error(`"${name}" is no step`);
    const rest = line.slice(name.length + 1);
    if (name === 'send') return this.send(values[0], JSON.parse(rest.slice(values[0].length) || '{}'));
    if (/^(run|runInGame|until|type)$/.test(name)) return this[name](rest);
    return this[name](...values.map(value => isNaN(value) ? value : Number(value)));
  }
}

module.exports = {Steps, pause};
