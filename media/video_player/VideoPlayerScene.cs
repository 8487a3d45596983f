using Whale.Media.Film;
using Whale.Media.Web;

namespace Whale.Media.VideoPlayer;

/// <summary>Plays films from the computer and episodes from the web, together with a pattern that trains the eye.</summary>
public sealed class VideoPlayerScene : GameScene
{
    /// <summary>Opacity of the training pattern that covers the film.</summary>
    const float PatternOpacity = 0.3f;

    const float FilmWidth = 1472;
    const float FilmHeight = 828;

    /// <summary>
    /// Vertical position of the film's centre. It leaves room for the clock above the film and for a line of text below it.
    /// </summary>
    const float FilmY = -44;

    const float ListWidth = 1480;

    /// <summary>Height of the film lists. It leaves room for the clock at the top of the screen.</summary>
    const float ListHeight = 444;

    static readonly Scenery Evening = new(
        TopColor: Color.Hex("#3B3A8F"),
        BottomColor: Color.Hex("#E79AB8"),
        FarHillColor: Color.Hex("#5B8F6A"),
        NearHillColor: Color.Hex("#3F7554"),
        FloatingObjects.Stars,
        FloatingObjectSize: 12,
        Drift: new(-2, 0));

    /// <summary>
    /// Horizontal distance from the centre of the screen to the buttons, which are halfway between the edges of the film and the screen.
    /// </summary>
    static float SideX => (FilmWidth / 2 + Screen.Size.X / 2) / 2;

    protected override Scenery Scenery => Evening;
    protected override bool RunsInBackground => true;

    protected override void Build()
    {
        var game = Add<BfGameManager>();
        game.historyManager = Add<BfHistoryManager>();
        game.videoPlayer = Add<FilmPlayer>();

        var startPage = StartPage(game);
        game.selectPanel = SelectionPage(game);
        game.playPanel = FilmPage(game);
        game.zaixianPanel = CataloguePage(game);
        game.jishuPanel = EpisodesPage(game);
        game.onlinePlayPanel = WebPage();
        Pages(
            startPage,
            game.selectPanel.Node,
            game.playPanel.Node,
            game.zaixianPanel.Node,
            game.zaixianPanel.copyrightPanel,
            game.jishuPanel.Node,
            game.onlinePlayPanel.Node);
    }

    // ---- The start page: a cinema on a meadow, where animals wait for the film ----

    static Node StartPage(BfGameManager game)
    {
        const float standX = 480;
        const float standY = -370;
        return Page(
            Banner("视频播放器", Theme.White).At(Anchor.Top),
            Stand(CinemaScreen(Trailer.Sea, width: 760, "本地视频", game.ShowSelectPanel)).At(-standX, standY),
            Stand(CinemaScreen(Trailer.Road, width: 760, "在线视频", game.ShowZaixianPanel))
                .At(standX, standY)
                .With(new FadesWithoutOnlineFilms { Manager = game }),
            Visitor("panda", Theme.Coral, -860),
            Visitor("fox", Theme.Teal, -610),
            Visitor("rabbit-face", Theme.Amber, -360),
            Picture(Art.Emoji("popcorn"), 190).At(0, -410),
            Visitor("bear", Theme.Blue, 360),
            Visitor("frog", Theme.Purple, 610),
            Visitor("tiger-face", Theme.Green, 860));
    }

    /// <summary>Puts a cinema screen on two posts. (0, 0) is on the ground between the posts.</summary>
    static Node Stand(Button screen) => Layer(Post(-300), Post(300), screen.At(0, 432));

    static RoundedPanel Post(float x) =>
        Drawing(new RoundedPanel { Color = Color.Hex("#7A5236"), Radius = 12 }, 40, 160).At(x, 80);

    static Figure Visitor(string head, Color coat, float x) =>
        Drawing(new Figure { Head = Art.Emoji(head), Coat = coat }, 180, 300).At(x, -372);

    /// <summary>Creates a button that looks like a cinema screen and shows a small animation.</summary>
    static Button CinemaScreen(Trailer trailer, float width, string title, Action click)
    {
        var height = width * 9 / 16;
        var emptyPicture = Art.Svg(16, 9, ""); // The trailer is drawn in front of it.
        var button = PictureButton(emptyPicture, title, click: click);
        var picture = button.Node.GetInChildren<Picture>()!.Sized(width, height);
        picture.Node.Add<ClipToBox>();
        button.Node.Get<Layout>()!.Padding = new(30);
        picture.AddElement(Drawing(trailer, width, height));
        return button;
    }

    // ---- Films from the computer ----

    static BfSelectPanel SelectionPage(BfGameManager game)
    {
        var historyList = List(BfHistoryItem.Width, height: 0); // The panel sets the height when it fills the list.
        var panel = new BfSelectPanel { manager = game, historyContainer = historyList };
        var historyLayout = historyList.Content.Node.Get<Layout>()!;
        historyLayout.Gap = new(BfHistoryItem.Gap);
        historyLayout.Padding = new(0, BfHistoryItem.ListPadding);
        var sampleButton = CinemaScreen(Trailer.Sea, width: 680, title: "", panel.OnUseDefaultVideoButtonClick);
        panel.loadingRing = LoadingRing.On(sampleButton.Node.GetInChildren<Picture>()!);
        var page = Panel("选一个视频",
            panel.statusText = Note(""),
            historyList,
            panel.emptyPanel = Column(sampleButton, Note("看过的视频会出现在这里")),
            Row(
                panel.openVideoButton = Button(Art.Emoji("open-file-folder"), "打开视频"),
                panel.useDefaultVideoButton = Button(Art.Emoji("popcorn"), "默认视频", Theme.Green),
                panel.backToModeSelectButton = Button(Icons.Left, "返回", Theme.Blue)));
        return page.Add(panel);
    }

    /// <summary>
    /// The page that plays a film on a dark background. The buttons on the right choose the training pattern that covers the film.
    /// </summary>
    static BfPlayPanel FilmPage(BfGameManager game)
    {
        var controls = new FilmControls { film = game.videoPlayer };
        var panel = new BfPlayPanel { manager = game, controls = controls };
        var grating = Grating(PatternOpacity);
        var discs = Discs();
        var trainingPatterns = Layer(grating, discs).With(new ClipToBox());
        panel.rasterPanel = trainingPatterns;
        panel.timeText = White(Text(""));
        var screen = Drawing(new FilmScreen { Film = game.videoPlayer }, FilmWidth, FilmHeight).At(0, FilmY);
        screen.AddElement(trainingPatterns);
        controls.statusText = Badge("", Theme.Night);
        screen.AddElement(controls.statusText).At(0, -200);

        var page = Layer(
            screen,
            PatternChoice(grating, discs).At(SideX, FilmY),
            Column(
                controls.playPauseButton = Button(Icons.Play, Theme.Green),
                panel.backButton = Button(Icons.Left)).At(-SideX, FilmY),
            Row(
                panel.progressSlider = Slider(860),
                panel.timeText).At(Anchor.Top));
        return page.With(new Darkness()).With(controls).Add(panel);
    }

    /// <summary>Creates the buttons that choose a training pattern. The grating is chosen at first.</summary>
    static Node PatternChoice(Node grating, Node discs)
    {
        var gratingButton = Narrow("条纹");
        var discsButton = Narrow("转盘");
        gratingButton.OnClick(() => Choose(gratingButton, grating));
        discsButton.OnClick(() => Choose(discsButton, discs));
        Choose(gratingButton, grating);
        return Column(gratingButton, discsButton);

        void Choose(Button button, Node pattern)
        {
            button.HighlightAmong(gratingButton, discsButton);
            pattern.ShowInsteadOf(grating, discs);
        }
    }

    // ---- Films from the web ----

    static BfZaixianPanel CataloguePage(BfGameManager game)
    {
        var panel = new BfZaixianPanel { manager = game };
        panel.copyrightPanel = Popup("版权说明",
            Text("视频来自您自己写在视频列表里的网站，版权归原作者和网站所有。"),
            panel.copyrightCloseButton = Button("知道了"));
        var page = Panel("在线视频",
            panel.list = List(ListWidth, ListHeight),
            Row(
                panel.backButton = Button(Icons.Left, "返回", Theme.Blue),
                panel.copyrightButton = Button("版权说明", Theme.Purple)));
        return page.Add(panel);
    }

    static BfJishuPanel EpisodesPage(BfGameManager game)
    {
        var panel = new BfJishuPanel { manager = game };
        var page = Panel("",
            panel.titleText = Title(""),
            panel.episodeButtonsContainer = List(ListWidth, ListHeight),
            panel.backButton = Button(Icons.Left, "返回", Theme.Blue));
        return page.Add(panel);
    }

    /// <summary>
    /// The page that plays an online episode. The player can make the episode transparent to see the training pattern behind it.
    /// </summary>
    static BfOnlinePlayPanel WebPage()
    {
        var panel = new BfOnlinePlayPanel();
        panel.webViewContainer = Drawing(new WebScreen(), FilmWidth, FilmHeight);
        panel.episodeInfoText = White(Text(""));
        panel.transparencyValueText = White(Text(""));
        panel.noticeText = White(Note(""));
        var screen = Drawing(new RoundedPanel { Color = Color.Black, Radius = 0 }, FilmWidth, FilmHeight).At(0, FilmY);
        screen.AddElement(Layer(Grating(opacity: 1)).With(new ClipToBox()));
        screen.AddElement(panel.webViewContainer);
        panel.statusText = Badge("", Theme.Night);
        screen.AddElement(panel.statusText).At(0, -200);

        var noticeY = FilmY - FilmHeight / 2 - 40;
        var topButtonY = FilmY + (FilmHeight - Theme.ControlHeight) / 2;
        var page = Layer(
            screen,
            panel.noticeText.At(0, noticeY),
            (panel.refreshButton = Narrow("刷新")).At(SideX, topButtonY),
            Column(
                panel.previousEpisodeButton = Narrow("上一集"),
                panel.nextEpisodeButton = Narrow("下一集")).At(SideX, FilmY),
            (panel.backButton = Button(Icons.Left)).At(-SideX, FilmY),
            Row(
                panel.episodeInfoText,
                White(Text("画面浓淡")),
                panel.transparencySlider = Slider(400),
                panel.transparencyValueText).At(Anchor.Top));
        return page.With(new Darkness()).Add(panel);
    }

    // ---- Parts of several pages ----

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

    static Node Grating(float opacity)
    {
        var grating = Drawing(new Grating { Tint = Color.White.WithAlpha(opacity) }, FilmWidth, FilmHeight);
        return grating.Node.With(new BfGratingController { grating = grating });
    }

    static Node Discs()
    {
        var disc = Picture(TrainingDiscs.All[0], FilmHeight);
        disc.Tint = Color.White.WithAlpha(PatternOpacity);
        return Layer(disc).With(new BfRasterPanel { displayImage = disc, rasterImages = TrainingDiscs.All });
    }
}
