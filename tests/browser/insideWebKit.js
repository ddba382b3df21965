// What the game's worker runs in WebKit (webkit.js) after inside.js: the calls of the browser's own storage. As there,
// a file stays locked until it is closed or its worker ends.
(() => {
  const read = answer => JSON.parse(new TextDecoder().decode(answer));

  class Opened {
    constructor(place, unlock) { Object.assign(this, {place, unlock}); }

    ask(act, values, bytes) {
      if (!this.unlock) throw new DOMException('The file is closed.', 'InvalidStateError');
      return askTest(act, {place: this.place, ...values}, bytes);
    }

    getSize() { return read(this.ask('measure')); }
    truncate(size) { this.ask('resize', {size}); }
    flush() { this.ask('measure'); }  // what is written is there
    read(into, {at}) {
      const found = this.ask('read', {at, size: into.length});
      into.set(found);
      return found.length;
    }
    write(bytes, {at}) {
      this.ask('write', {at}, bytes);
      return bytes.length;
    }
    close() {
      this.unlock?.();
      this.unlock = null;
    }
  }

  class Folder {
    constructor(place) { this.place = place; }

    async enter(name, options, make, Entry) {
      const place = `${this.place}/${name}`;
      askTest(options?.create ? make : 'find', {place});
      return new Entry(place);
    }
    getDirectoryHandle(name, options) { return this.enter(name, options, 'makeFolder', Folder); }
    getFileHandle(name, options) { return this.enter(name, options, 'makeFile', File); }
    async removeEntry(name) { askTest('remove', {place: `${this.place}/${name}`}); }
    async *keys() { yield* read(askTest('list', {place: this.place})); }
  }

  class File {
    constructor(place) { this.place = place; }

    createSyncAccessHandle() {
      return new Promise((done, failed) => navigator.locks.request(this.place, {ifAvailable: true}, lock => {
        if (!lock) return failed(new DOMException('The file is open.', 'NoModificationAllowedError'));
        return new Promise(unlock => done(new Opened(this.place, unlock)));
      }));
    }
  }

  StorageManager.prototype.getDirectory = async () => new Folder('');
})();
