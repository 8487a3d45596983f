namespace Whale.Frame;

/// <summary>Texts for families, such as the privacy policy.</summary>
static class Documents
{
    /// <summary>Returns the text of the page that asks for consent at the first start.</summary>
    /// <param name="server">Name of the clinic's server, or null if the app uses none.</param>
    public static string Consent(string? server)
    {
        var destination = server == null ? "账号和训练记录只保存在这台电脑上。" : $"账号和训练记录会加密发到训练机构的服务器：\n{server}";
        return $"""
        欢迎使用小鲸鱼训练！使用前，请和爸爸妈妈一起
        阅读《用户协议》和《隐私政策》。
        {destination}
        """;
    }

    public const string Agreement =
        """
        1. 小鲸鱼训练用小游戏陪孩子坚持视觉训练。它不能用来诊断，也不能代替医生。每天练什么、练多久，请听医生的安排。脱抑制训练不是每个孩子都适合，开始前请先问医生。

        2. 训练时请坐正，离屏幕约一臂远，光线要明亮。有的游戏要戴红蓝眼镜：蓝色镜片在左眼，红色镜片在右眼。还要关掉电脑的护眼模式。孩子平时戴眼镜的，把红蓝眼镜套在自己的眼镜外面。其他游戏大多要遮住好眼，才能练到弱视的眼睛。什么时候遮、遮哪只眼、遮多久，由医生决定。

        3. 有的游戏背景会慢慢闪动，条纹的明暗对比很强。如果孩子有癫痫，请先问医生能不能用。有些戴红蓝眼镜的游戏，玩的时候看见两个图案是正常的。如果玩完以后或玩别的游戏时看东西重影，或者感到头晕、眼睛疼，请马上停下来休息，并告诉医生。

        4. 请家长保管好账号和密码。每个孩子用自己的账号，记录才不会混在一起。

        5. 您可以随时停止使用。不同意本协议，请不要使用本应用。
        """;

    /// <summary>Returns the privacy policy.</summary>
    /// <param name="folder">The app's data folder, which parents can empty.</param>
    /// <param name="server">Name of the clinic's server, or null if the app uses none.</param>
    public static string Privacy(string folder, string? server)
    {
        var recipient = server == null
            ? "不发给任何人。账号和训练记录不会离开这台电脑。"
            : $"账号、密码、训练记录和小鲸鱼的经验会加密发到服务器 {server}。您的训练机构能看到孩子练了什么、练了多久。";
        // The folder also contains the training plan and the address of the clinic's server.
        var consequences = server == null
            ? "所有孩子的账号、记录和小鲸鱼都会删掉，找不回来；训练计划也会变回每类每天 30 分钟，原来不开放的训练也会开放，请再按医生的安排改好。"
            : "所有孩子在这台电脑上的数据都会删掉。服务器上的记录还在，想删除请联系您的训练机构。以后还想练，也请他们先重新设置这台电脑。";
        return $"""
        1. 我们记录什么：账号名、密码、每天做了哪些训练、练了多少分钟、小鲸鱼的经验、哪只眼睛弱视、看过的视频，以及各个游戏的进度和作品。为了查找故障，还会记下出错信息和这台电脑的系统、显卡。

        2. 存在哪里：都保存在这台电脑上，直到您删除。密码和登录信息经过加密，只有您的电脑账户能读取。

        3. 发给谁：{recipient}

        4. 我们不使用摄像头、麦克风和位置信息，不放广告，也不把训练记录交给别人。看在线视频时，电脑会连接视频网站和它用到的其他网站，也可能显示广告。看在线视频，或者没装 VLC 播放器时看别的视频，都要用到浏览器，浏览器会连接其厂商的服务器。这些网站和厂商能看到这台电脑的网络地址。

        5. 想删除数据：关掉本应用，再删除下面这个文件夹里的所有内容。{consequences}
        {DescribeFolder(folder)}
        """;
    }

    /// <summary>Returns the help text for parents, for example about forgotten passwords.</summary>
    /// <param name="folder">The app's data folder.</param>
    /// <param name="server">Name of the clinic's server, or null if the app uses none.</param>
    public static string HelpForParents(string folder, string? server)
    {
        // Without the clinic's server, its accounts don't work: the child would get a new account that the clinic can't see.
        var firstSignIn = server == null
            ? "输入新的名字和密码，就会创建账号，只能在这台电脑上用。训练机构给了账号？请他们先设置这台电脑，再登录。"
            : "请用训练机构给的账号。";
        // Windows hides the ending ".txt", so the file's backup looks more like the name in the text.
        var otherMinutes = server == null
            ? $"请家长按医生的安排，改下面那个文件夹里的“{TrainingPlan.FileName}”。名字里有 copy 的是备份，改了没有用。所有孩子共用这份计划。"
            : "请联系训练机构。";
        // These are server.db and its backup, server.db.copy. Windows may hide the ending ".db".
        var newPassword = server == null
            ? "家长可以重新定密码。先关掉本应用，把下面那个文件夹里名字以 server 开头的文件都移到别处，再用原来的名字和新的密码登录。"
                + "小鲸鱼、游戏进度和最近 15 天的记录都还在。家里其他孩子也要重新定一次密码。"
            : "请联系训练机构重置。";
        return $"""
        第一次登录：{firstSignIn}

        换别的孩子玩：点主页右上角带叉的灰色圆按钮，出现问号后再点一次，就退出了。再打开时用自己的账号登录。别点窗口最上边的叉：再打开时，可能还是上一个孩子的账号。

        计时停住了：一分钟没有操作，计时就会停下。孩子接着玩，计时就接着走。看视频或只用眼睛练习时，半小时没有操作才会停。

        今天的时间用完了：每类训练每天的时间有限，明天会重新开始。

        想改每天练几分钟：{otherMinutes}

        忘记密码：{newPassword}

        换新电脑：在新电脑上打开一次本应用，再关掉。再到旧电脑上，也关掉本应用，把下面那个文件夹里的所有内容复制到新电脑的同一个文件夹里，替换新电脑上的文件。账号、记录和小鲸鱼就都过来了，密码可能要再输一次。

        看视频：孩子点“默认视频”，就会播放这台电脑上“视频”“图片”或“下载”文件夹里的第一个视频。不适合孩子看的，请放到别处。

        戴着红蓝眼镜，左眼看不清：请关掉电脑的护眼模式（夜间模式），傍晚自动打开的也要关。它会减少蓝光，左眼就几乎看不见图案了。

        本应用的文件夹：
        {DescribeFolder(folder)}

        想用全屏：按 F11。再按一次，就回到窗口。

        关于训练计划和眼睛的问题，请联系孩子的医生或训练机构。
        """;
    }

    /// <summary>Returns the folder's path, and on Windows also how to open the folder, because it is hidden there.</summary>
    static string DescribeFolder(string folder) =>
        OperatingSystem.IsWindows() ? $"{folder}\n按 Windows+R，输入 %LOCALAPPDATA%\\whale，再按回车，就能打开它。" : folder;
}
