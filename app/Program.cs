using Whale.App;
using Whale.Engine.Storage;

if (AppFiles.AreComplete) return CommandLine.Run(args, Scenes.All);

// Files are missing because the archive wasn't unpacked, or they are empty after a power cut. The app can't open its window without them.
SystemMessage.Show(Scenes.All[0].Title, "有些文件不见了，所以打不开。请把整个压缩包解压到一个文件夹里，再从那里打开小鲸鱼训练。");
Console.Error.WriteLine("Some files of the program are missing or empty. Please unpack the whole archive.");
return 1;
