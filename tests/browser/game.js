// What tests of the game in a browser share. Each gets a web server and a phone's browser of its own:
//
//     const test = require('node:test');
//     const {Game} = require('./game.js');
//
//     test('whoever comes back finds his company', {timeout: 120e3}, async t => {
//       const game = await Game.start(t, {profile: 'career'});   // server/script/Profiles.h
//       await game.play('tap pauseButton', 'see PausePanel');    // the robot's steps: stories/Script.h
//       await game.page.back();                                  // chromium.js
//       await game.restart();                                    // kills the browser, and starts it on the same files
//     });
//
// The robot sees the game from within, and takes real fingers to it. `robot: false` leaves it out. Each test leaves its
// last picture, and all that was written to the console, in build/browser-tests.
const fs = require('fs');
const http = require('http');
const os = require('os');
const path = require('path');
const {pause} = require('./steps.js');

const root = path.join(__dirname, '../..');
const Site = path.resolve(process.env.RIGWAY_SITE || path.join(root, 'build/browser-robot/site'));
const Results = path.join(root, 'build/browser-tests');
const Types = {'.html': 'text/html', '.css': 'text/css', '.js': 'text/javascript', '.json': 'application/json',
               '.png': 'image/png'};

const listen = answer => new Promise((done, failed) => {
  const server = http.createServer(answer);
  server.on('error', failed).listen(0, '127.0.0.1', () => done(server));
});

// As plain as a web server can be.
const serve = (folder, read = fs.promises.readFile) => (request, answer) => {
  const name = decodeURIComponent(request.url.split('?')[0]);
  const file = path.join(folder, path.normalize(name.endsWith('/') ? `${name}index.html` : name));
  read(file).then(content => {
    answer.writeHead(200, {'Content-Type': Types[path.extname(file)] || 'application/octet-stream'}).end(content);
  }, () => answer.writeHead(404).end());
};

class Game {
  // Besides the options of Browser.start: `scene` and `profile` as for ./play, `site` for another folder to serve, and
  // `engine` for Firefox or WebKit.
  static async start(t, settings = {}) {
    const {engine = 'chromium', scene = 'game', profile = '', robot = true, site = Site, ...options} = settings;
    const game = new Game();
    game.Browser = require(`./${engine}.js`).Browser;
    Object.assign(game, {name: t.name, scene, profile, hasRobot: robot, options, written: [], heard: []});
    game.folder = fs.mkdtempSync(path.join(os.tmpdir(), 'rigway-browser-'));
    game.site = await listen(serve(site, file => game.page.readSite(file)));
    game.address = `http://127.0.0.1:${game.site.address().port}/`;
    game.hand = await listen((request, answer) => game.lendHand(request, answer));
    t.after(() => game.end());
    await game.open();
    return game;
  }

  async open() {
    this.browser = await this.Browser.start({...this.options, profile: this.folder});
    this.page = await this.browser.open();
    this.page.onLog = (level, text) => this.hear(level, text);
    if (this.hasRobot) {
      const environment = {RIGWAY_SCENE: this.scene, RIGWAY_PROFILE: this.profile};
      const address = `http://127.0.0.1:${this.hand.address().port}/`;
      this.page.beforeWorkers = `self.robot = ${JSON.stringify({environment, address, typed: []})}`;
    }
    await this.page.go(this.address);
  }

  // Without warning. The robot begins anew, with the same player.
  async restart() {
    await this.browser.kill();
    await this.open();
  }

  hear(level, text) {
    this.written.push(`${level}: ${text}`);
    if (process.env.RIGWAY_TALK) console.log(`${level}: ${text}`);
    this.heard.push(text);
    this.onWord?.();
  }

  // The robot asks for a finger, and goes on when it has come.
  lendHand(request, answer) {
    let step = '';
    request.on('data', part => step += part).on('end', async () => {
      await this.page.take(step).catch(error => this.hear('error', `${step}: ${error.message}`));
      answer.writeHead(200, {'Access-Control-Allow-Origin': '*'}).end();
    });
  }

  // Gives what the steps have printed.
  async play(...steps) {
    const printed = [];
    for (const step of steps) {
      this.heard = [];
      await this.type(`${step}\n`);
      printed.push(...await this.until('ok', step));
    }
    return printed.join('\n');
  }

  // As the backend keeps it. Nobody has any before he has founded his company.
  async cash() { return Number(/^backend +(\d+) cash/m.exec(await this.play('state'))?.[1] ?? 0); }

  // The phone takes the picture away, and again while the game builds its shaders anew: `again` does that.
  async losePicture(again = 'lose()') {
    await this.page.runInGame(`(() => {
      const context = screen.getContext('webgl2'), chip = context.getExtension('WEBGL_lose_context');
      const lose = () => {
        chip.loseContext();
        setTimeout(() => chip.restoreContext(), 500);
      };
      const create = context.createProgram;
      context.createProgram = kind => {
        context.createProgram = create;
        ${again};
        return create.call(context, kind);
      };
      lose();
    })()`);
  }

  // The scene's own story, to its end.
  async finish() {
    await this.type(null);
    return this.until('The robot has gone.', this.scene);
  }

  async type(text) {
    const letters = text === null ? [null] : [...Buffer.from(text)];
    while (!this.page.hasGame) await pause(0.1);
    await this.page.runInGame(`robot.typed.push(...${JSON.stringify(letters)}), 0`);
  }

  async until(word, step) {
    const Gone = 'The robot has gone.';
    while (!this.heard.includes(word) && !this.heard.includes(Gone)) await new Promise(done => this.onWord = done);
    const misses = this.heard.filter(text => text.startsWith('SHORT'));
    if (misses.length || !this.heard.includes(word)) throw new Error(`${step}: ${misses.join('\n') || 'the robot has gone'}`);
    return this.heard.splice(0, this.heard.indexOf(word) + 1).slice(0, -1);
  }

  async end() {
    if (!this.browser.isOver) await this.keepResults().catch(() => {});
    await this.browser.kill();
    this.site.close();
    this.hand.close();
    fs.rmSync(this.folder, {recursive: true, force: true, maxRetries: 5});
  }

  async keepResults() {
    const file = path.join(Results, this.name.replace(/\W+/g, '-'));
    fs.mkdirSync(Results, {recursive: true});
    fs.writeFileSync(`${file}.txt`, this.written.join('\n'));
    const patience = new Promise(done => setTimeout(done, 10e3).unref());
    await Promise.race([this.page.picture(`${file}.png`), patience]);
  }
}

module.exports = {Game, Site, listen, pause, serve};
