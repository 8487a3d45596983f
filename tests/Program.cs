using Whale.App;
using Whale.Tests.App;
using Whale.Tests.Frame;

// Another process, in which tests play scenes by the command line, or several in one window, or a child trains until it is killed.
return args switch
{
    ["--trainee", var folder, var first] => Trainee.Run(folder, int.Parse(first)),
    [['-', '-', ..], ..] => CommandLine.Run(args, FaultyScenes.All),
    _ => Tour.Play(args),
};
