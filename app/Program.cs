using Whale.App;
using Whale.Engine.Storage;

if (AppFiles.AreComplete) return CommandLine.Run(args, Scenes.All);

// It was opened out of the archive alone, or a power cut has emptied files. Nothing of its own can be drawn.
SystemMessage.Show(Scenes.All[0].Title, "有些文件不见了，所以打不开。请把整个压缩包解压到一个文件夹里，再从那里打开小鲸鱼训练。");
Console.Error.WriteLine("Files are missing or empty beside the program. Please unpack the whole archive.");
return 1;
