using Whale.Media.Film;
using Whale.Media.Web;

namespace Whale.Media.VideoPlayer;

/// <summary>Films from the computer and episodes from the web, behind a pattern that trains the eye.</summary>
public sealed class VideoPlayerScene : GameScene
{
    /// <summary>How much of the film the pattern hides.</summary>
    const float Cover = 0.3f;

    const float ButtonWidth = 400;
    const float FilmWidth = 1520;
    const float FilmHeight = 855;

    protected override bool GoesOnWhileAway => true;

    protected override void Build()
    {
        var game = Add<BfGameManager>();
        (game.historyManager, game.videoPlayer) = (Add<BfHistoryManager>(), Add<FilmPlayer>());

        game.startPanel = Panel("视频播放器",
            Text("想看什么？"),
            Row(
                Tile(Art.Icon("film-frames"), "本地视频", click: game.ShowSelectPanel),
                Tile(Art.Icon("television"), "在线视频", click: game.ShowZaixianPanel)));
        game.selectPanel = Selection(game);
        game.playPanel = Cinema(game);
        game.zaixianPanel = Catalogue(game);
        game.jishuPanel = Episodes(game);
        game.onlinePlayPanel = Web(game);
        foreach (var panel in (Component[])[game.selectPanel, game.playPanel, game.zaixianPanel, game.jishuPanel, game.onlinePlayPanel]) panel.Node.Hide();
    }

    static BfSelectPanel Selection(BfGameManager game)
    {
        var panel = new BfSelectPanel { manager = game, choice = Choice() };
        return Panel("选一个视频",
            panel.statusText = Note(""),
            Row(
                Column(
                    panel.openVideoButton = Button(Art.Icon("open-file-folder"), "打开视频").Sized(ButtonWidth, Theme.ControlHeight),
                    panel.useDefaultVideoButton = Button(Art.Icon("popcorn"), "默认视频", Theme.Green).Sized(ButtonWidth, Theme.ControlHeight),
                    panel.backToModeSelectButton = Button("返回", Theme.Blue).Sized(ButtonWidth, Theme.ControlHeight)),
                panel.historyContainer = List(1180, 540))).Add(panel);
    }

    static FilmChoice Choice()
    {
        var choice = new FilmChoice();
        var popup = Popup("打开视频",
            choice.hintText = Note(""),
            choice.list = List(1480, 480),
            Row(
                choice.pathInput = TextInput("或者输入视频的路径", 800),
                choice.openButton = Button("打开"),
                choice.cancelButton = Button("取消", Theme.Blue)));
        popup.With(new Canvas { Order = 10 }).Hide();
        return popup.Add(choice);
    }

    /// <summary>The film in the dark, what can lie over it at its right, and what moves it on below.</summary>
    static BfPlayPanel Cinema(BfGameManager game)
    {
        var controls = new FilmControls { film = game.videoPlayer };
        var panel = new BfPlayPanel { manager = game, controls = controls };
        var (grating, discs) = (Grating(Cover), Discs());
        panel.rasterPanel = Layer(grating, discs).With(new Clip());
        panel.timeText = White(Text(""));
        var screen = Drawing(new FilmScreen { Film = game.videoPlayer }, FilmWidth, FilmHeight).At(0, 70);
        screen.Put(panel.rasterPanel);
        screen.Put(controls.statusText = Tag("", Theme.Night));

        Button stripes = Button("条纹", Theme.Blue), turning = Button("转盘", Theme.Blue), none = Button("不用", Theme.Blue);
        Offer(stripes, grating);
        Offer(turning, discs);
        Offer(none, null);
        Choose(stripes, grating);

        return Layer(
            screen,
            Column(stripes, turning, none).At(1000, 0),
            Row(
                panel.backButton = Button(Signs.Left),
                controls.playPauseButton = Button(Signs.Play, Theme.Green),
                panel.progressSlider = Slider(1000),
                panel.timeText).At(0, -450)).With(new Darkness()).With(controls).Add(panel);

        void Offer(Button button, Node? overlay) => button.OnClick(() => Choose(button, overlay));

        void Choose(Button button, Node? overlay)
        {
            button.ChooseInsteadOf(stripes, turning, none);
            overlay.ShowInsteadOf(grating, discs);
        }
    }

    static BfZaixianPanel Catalogue(BfGameManager game)
    {
        var panel = new BfZaixianPanel { manager = game };
        panel.copyrightPanel = Popup("版权说明",
            Text("视频来自您自己写在目录里的网站，版权归原作者和网站所有。"),
            panel.copyrightCloseButton = Button("知道了"));
        panel.copyrightPanel.With(new Canvas { Order = 10 }).Hide();
        return Panel("在线视频",
            panel.list = List(1480, 580),
            Row(panel.backButton = Button("返回", Theme.Blue), panel.copyrightButton = Button("版权说明", Theme.Purple))).Add(panel);
    }

    static BfJishuPanel Episodes(BfGameManager game)
    {
        var panel = new BfJishuPanel { manager = game };
        return Panel("",
            panel.titleText = Title(""),
            panel.episodeButtonsContainer = List(1480, 580),
            panel.backButton = Button("返回", Theme.Blue)).Add(panel);
    }

    /// <summary>The page with a grating behind it, and beside it what moves it on.</summary>
    static BfOnlinePlayPanel Web(BfGameManager game)
    {
        var panel = new BfOnlinePlayPanel { manager = game, strength = 1 - Cover };
        panel.webViewContainer = Drawing(new WebScreen(), FilmWidth, FilmHeight);
        panel.episodeInfoText = White(Text(""));
        panel.transparencyValueText = White(Text(""));
        panel.noticeText = White(Note(""));
        panel.noticeText.MaxWidth = 340;
        var screen = Drawing(new Plate { Color = Color.Black, Radius = 0 }, FilmWidth, FilmHeight).At(0, 70);
        screen.Put(Layer(Grating(cover: 1)).With(new Clip()));
        screen.Put(panel.webViewContainer);
        screen.Put(panel.statusText = Tag("", Theme.Night));
        return Layer(
            screen,
            panel.noticeText.At(-1000, 0),
            Column(
                panel.refreshButton = Button("刷新", Theme.Green),
                panel.previousEpisodeButton = Button("上一集", Theme.Blue),
                panel.nextEpisodeButton = Button("下一集", Theme.Blue)).At(1000, 0),
            Row(
                panel.backButton = Button(Signs.Left),
                panel.episodeInfoText,
                White(Text("画面浓淡")),
                panel.transparencySlider = Slider(560),
                panel.transparencyValueText).At(0, -450)).With(new Darkness()).Add(panel);
    }

    static Label White(Label label)
    {
        label.Tint = Theme.White;
        return label;
    }

    /// <param name="cover">How much it hides of what lies behind it.</param>
    static Node Grating(float cover)
    {
        var grating = Drawing(new Grating { Tint = Color.White.WithAlpha(cover) }, FilmWidth, FilmHeight);
        return grating.Node.With(new BfGratingController { grating = grating });
    }

    static Node Discs()
    {
        var disc = Picture(RasterImages.All[0], FilmHeight);
        disc.Tint = Color.White.WithAlpha(Cover);
        return Layer(disc).With(new BfRasterPanel { displayImage = disc, rasterImages = RasterImages.All });
    }
}
