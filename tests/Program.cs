using Whale.App;
using Whale.Tests.App;

// Another process in which the window tests play scenes: by the command line, or several in one window.
return args[0].StartsWith("--") ? CommandLine.Run(args, FaultyScenes.All) : Tour.Play(args);
