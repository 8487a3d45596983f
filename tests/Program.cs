using Whale.App;
using Whale.Tests.App;

return CommandLine.Run(args, FaultyScenes.All);
