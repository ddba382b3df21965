// What lets the page's driver (tests/browser/game.js) and the robot hear each other. Before the game's thread begins,
// the driver leaves there `robot`: the environment and standard input of the program, and where to ask for fingers.
mergeInto(LibraryManager.library, {
  $robot__deps: ['$ENV'],
  $robot: 'self.robot || {environment: {}, typed: []}',
  $robot__postset: 'Object.assign(ENV, robot.environment);' +
    'Module["stdin"] = function() { return robot.typed.length ? robot.typed.shift() : undefined; };',

  RobotAsksFor__deps: ['$robot'],
  RobotAsksFor: function(step) {
    var request = new XMLHttpRequest();
    request.open('POST', robot.address, false);
    request.send(UTF8ToString(step));
  },
});
