using Whale.Media.Film;
using Whale.Media.Web;

namespace Whale.Media.VideoPlayer;

/// <summary>Plays films from the computer and episodes from the web, together with a pattern that trains the eye.</summary>
public sealed class VideoPlayerScene : GameScene
{
    /// <summary>Opacity of the training pattern that covers the film.</summary>
    const float Cover = 0.3f;

    static readonly Scenery Evening = new(
        Color.Hex("#3B3A8F"), Color.Hex("#E79AB8"), Color.Hex("#5B8F6A"), Color.Hex("#3F7554"), FloatingObjects.Stars, 12, new(-2, 0));

    const float FilmWidth = 1472, FilmHeight = 828;

    /// <summary>
    /// Vertical position of the film's centre. It leaves room for the clock above the film and for a line of text below it.
    /// </summary>
    const float FilmY = -44;

    /// <summary>Horizontal distance from the centre of the screen to the buttons beside the film.</summary>
    static float Side => (Screen.Size.X + FilmWidth) / 4;

    /// <summary>Height of the film lists. It leaves room for the clock at the top of the screen.</summary>
    const float ListHeight = 444;

    protected override Scenery Scenery => Evening;
    protected override bool RunsInBackground => true;

    protected override void Build()
    {
        var game = Add<BfGameManager>();
        (game.historyManager, game.videoPlayer) = (Add<BfHistoryManager>(), Add<FilmPlayer>());

        var start = Start(game);
        game.selectPanel = Selection(game);
        game.playPanel = Cinema(game);
        game.zaixianPanel = Catalogue(game);
        game.jishuPanel = Episodes(game);
        game.onlinePlayPanel = Web();
        Pages(start, game.selectPanel.Node, game.playPanel.Node,
            game.zaixianPanel.Node, game.zaixianPanel.copyrightPanel, game.jishuPanel.Node, game.onlinePlayPanel.Node);
    }

    /// <summary>The start page: a cinema on a meadow, where animals wait for the film.</summary>
    static Node Start(BfGameManager game) => Layer(
        Banner("视频播放器", Theme.White).At(Anchor.Top),
        Stand(Show(Trailer.Sea, 760, "本地视频", game.ShowSelectPanel)).At(-480, -370),
        Stand(Show(Trailer.Road, 760, "在线视频", game.ShowZaixianPanel)).At(480, -370).With(new WebStand { Manager = game }),
        Friend("panda", Theme.Coral, -860), Friend("fox", Theme.Teal, -610), Friend("rabbit-face", Theme.Amber, -360),
        Picture(Art.Emoji("popcorn"), 190).At(0, -410),
        Friend("bear", Theme.Blue, 360), Friend("frog", Theme.Purple, 610), Friend("tiger-face", Theme.Green, 860)).With(new PausesTrainingTime());

    /// <summary>Puts a cinema screen on two posts. (0, 0) is on the ground between the posts.</summary>
    static Node Stand(Button screen) => Layer(Post(-300), Post(300), screen.At(0, 432));

    static RoundedPanel Post(float x) => Drawing(new RoundedPanel { Color = Color.Hex("#7A5236"), Radius = 12 }, 40, 160).At(x, 80);
    static Figure Friend(string head, Color coat, float x) => Drawing(new Figure { Head = Art.Emoji(head), Coat = coat }, 180, 300).At(x, -372);

    /// <summary>Creates a button that looks like a cinema screen and shows a small animation.</summary>
    static Button Show(Trailer film, float width, string title, Action click)
    {
        var screen = Tile(Art.Svg(16, 9, ""), title, click: click);
        var picture = screen.Node.GetInChildren<Picture>()!.Sized(width, width * 9 / 16);
        picture.Node.Add<ClipToBox>();
        screen.Node.Get<Layout>()!.Padding = new(30);
        picture.AddElement(Drawing(film, width, width * 9 / 16));
        return screen;
    }

    static BfSelectPanel Selection(BfGameManager game)
    {
        var panel = new BfSelectPanel { manager = game, historyContainer = List(BfHistoryItem.Width, 0) };
        panel.historyContainer.Content.Node.Get<Layout>()!.Gap = new(BfHistoryItem.Gap);
        var sample = Show(Trailer.Sea, 680, "", panel.OnUseDefaultVideoButtonClick);
        panel.loadingRing = LoadingRing.On(sample.Node.GetInChildren<Picture>()!);
        return Panel("选一个视频",
            panel.statusText = Note(""),
            panel.historyContainer,
            panel.emptyPanel = Column(sample, Note("看过的视频会出现在这里")),
            Row(
                panel.openVideoButton = Button(Art.Emoji("open-file-folder"), "打开视频"),
                panel.useDefaultVideoButton = Button(Art.Emoji("popcorn"), "默认视频", Theme.Green),
                panel.backToModeSelectButton = Button(Icons.Left, "返回", Theme.Blue))).Add(panel);
    }

    /// <summary>
    /// The page that plays a film on a dark background. The buttons on the right choose the training pattern that covers the film.
    /// </summary>
    static BfPlayPanel Cinema(BfGameManager game)
    {
        var controls = new FilmControls { film = game.videoPlayer };
        var panel = new BfPlayPanel { manager = game, controls = controls };
        var (grating, discs) = (Grating(Cover), Discs());
        panel.rasterPanel = Layer(grating, discs).With(new ClipToBox());
        panel.timeText = White(Text(""));
        var screen = Drawing(new FilmScreen { Film = game.videoPlayer }, FilmWidth, FilmHeight).At(0, FilmY);
        screen.AddElement(panel.rasterPanel);
        screen.AddElement(controls.statusText = Badge("", Theme.Night)).At(0, -200);

        Button stripes = Narrow("条纹"), turning = Narrow("转盘"), none = Narrow("不用");
        Offer(stripes, grating);
        Offer(turning, discs);
        Offer(none, null);
        Choose(stripes, grating);

        return Layer(
            screen,
            Column(stripes, turning, none).At(Side, FilmY),
            Column(controls.playPauseButton = Button(Icons.Play, Theme.Green), panel.backButton = Button(Icons.Left)).At(-Side, FilmY),
            Row(panel.progressSlider = Slider(860), panel.timeText).At(Anchor.Top)).With(new Darkness()).With(controls).Add(panel);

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
            Text("视频来自您自己写在视频列表里的网站，版权归原作者和网站所有。"),
            panel.copyrightCloseButton = Button("知道了"));
        return Panel("在线视频",
            panel.list = List(1480, ListHeight),
            Row(panel.backButton = Button(Icons.Left, "返回", Theme.Blue), panel.copyrightButton = Button("版权说明", Theme.Purple))).Add(panel);
    }

    static BfJishuPanel Episodes(BfGameManager game)
    {
        var panel = new BfJishuPanel { manager = game };
        return Panel("",
            panel.titleText = Title(""),
            panel.episodeButtonsContainer = List(1480, ListHeight),
            panel.backButton = Button(Icons.Left, "返回", Theme.Blue)).Add(panel);
    }

    /// <summary>
    /// The page that plays an online episode. The player can make the episode transparent to see the training pattern behind it.
    /// </summary>
    static BfOnlinePlayPanel Web()
    {
        var panel = new BfOnlinePlayPanel();
        panel.webViewContainer = Drawing(new WebScreen(), FilmWidth, FilmHeight);
        panel.episodeInfoText = White(Text(""));
        panel.transparencyValueText = White(Text(""));
        panel.noticeText = White(Note(""));
        var screen = Drawing(new RoundedPanel { Color = Color.Black, Radius = 0 }, FilmWidth, FilmHeight).At(0, FilmY);
        screen.AddElement(Layer(Grating(cover: 1)).With(new ClipToBox()));
        screen.AddElement(panel.webViewContainer);
        screen.AddElement(panel.statusText = Badge("", Theme.Night)).At(0, -200);
        return Layer(
            screen,
            panel.noticeText.At(0, FilmY - FilmHeight / 2 - 40),
            (panel.refreshButton = Narrow("刷新")).At(Side, FilmY + (FilmHeight - Theme.ControlHeight) / 2),
            Column(
                panel.previousEpisodeButton = Narrow("上一集"),
                panel.nextEpisodeButton = Narrow("下一集")).At(Side, FilmY),
            (panel.backButton = Button(Icons.Left)).At(-Side, FilmY),
            Row(
                panel.episodeInfoText,
                White(Text("画面浓淡")),
                panel.transparencySlider = Slider(400),
                panel.transparencyValueText).At(Anchor.Top)).With(new Darkness()).Add(panel);
    }

    /// <summary>A button that is narrow enough to fit beside the film.</summary>
    static Button Narrow(string text)
    {
        var button = Button(text, Theme.Blue).Sized(180, Theme.ControlHeight);
        button.Node.Get<Layout>()!.Padding = new(18, 24);
        return button;
    }

    static Label White(Label label)
    {
        label.Tint = Theme.White;
        return label;
    }

    /// <param name="cover">Opacity of the grating.</param>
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
