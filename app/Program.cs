using Whale.App;

return CommandLine.Run(args, Scenes.All);
