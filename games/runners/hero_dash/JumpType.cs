namespace Whale.Runners.HeroDash;

enum JumpType { None, Up, Down }
