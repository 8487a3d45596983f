using Whale.Media.Film;
using Whale.Vision.Gratings;

namespace Whale.Media.PictureBooks;

/// <summary>A shelf of picture books. Each book is a short film, which is downloaded when it is first opened.</summary>
public sealed class PictureBookScene(VideoRequest request) : GameScene
{
    const float FilmWidth = 1536;
    const float FilmHeight = 864;

    /// <summary>Vertical position of the film's centre. It leaves room for the clock above the film.</summary>
    const float FilmY = -60;

    protected override Scenery Scenery => Scenery.Meadow;
    protected override bool RunsInBackground => true;

    protected override void Build()
    {
        Backgrounds.AddChoiceOfStripes(); // trains the eye while the child watches
        var game = Root.AddChild("Game").Add<HbSceneManager>();
        // If the shelf was open before, its downloader still exists.
        game.downloader = World.Find<HbVideoDownloader>() ?? Add(new HbVideoDownloader { Request = request });
        game.videoButtons = Books();
        game.selectPanel = Panel("图画书", Row([.. game.videoButtons]));
        game.playPanel = FilmPage(Add<FilmPlayer>());
        game.completePanel = Popup("讲完啦！",
            Picture(Art.Emoji("clapping-hands"), 200),
            Row(
                game.shelfButton = Button(Icons.Left, "回到书架", Theme.Blue),
                game.nextButton = Button(Icons.Play, "下一本")));
        Pages(game.selectPanel, game.playPanel.Node, game.completePanel);
    }

    // ---- The shelf ----

    static HbVideoButton[] Books()
    {
        // The numbers after an emoji's name are its centre (x, y) and its width.
        const string chickTitle = "小鸡找妈妈";
        var chickCover = Cover.Paint(chickTitle, Theme.Amber, Theme.Green,
            ("sun-with-face", 330, 150, 80), ("chicken", 170, 235, 190), ("empty-nest", 170, 385, 230), ("baby-chick", 320, 400, 120));

        const string starTitle = "星星掉进海里";
        var starCover = Cover.Paint(starTitle, Theme.Purple, Theme.Blue,
            ("crescent-moon", 100, 160, 80), ("star", 270, 180, 110), ("spouting-whale", 220, 360, 230));

        const string seedTitle = "小种子长大了";
        var seedCover = Cover.Paint(seedTitle, Theme.Blue, Theme.Green,
            ("sunflower", 220, 290, 270), ("honeybee", 80, 190, 70), ("snail", 330, 410, 90));

        return
        [
            Book(new("lost_chick", "lost_chick.avi"), chickTitle, chickCover),
            Book(new("fallen_star", "fallen_star.avi"), starTitle, starCover),
            Book(new("little_seed", "little_seed.avi"), seedTitle, seedCover),
        ];
    }

    /// <summary>A button with the cover of a picture book, which also shows the progress while the book is downloaded.</summary>
    static HbVideoButton Book(HbVideoData video, string title, Art cover)
    {
        var book = new HbVideoButton { videoData = video, button = PictureButton(cover).Named(title) };
        book.button.Node.Get<Layout>()!.Padding = new(24);
        var picture = book.button.Node.GetInChildren<Picture>()!.Sized(Cover.Width, Cover.Height);

        var shade = new RoundedPanel { Color = Theme.Night.WithAlpha(0.7f), Radius = Cover.Radius };
        book.progressPanel = picture.AddElement(Drawing(shade, Cover.Width, Cover.Height)).Node;
        book.progressBar = book.progressPanel.AddElement(Bar(width: Cover.Width - 80));
        LoadingRing.On(book.progressBar).At(0, -120);
        book.progressText = book.progressPanel.AddElement(Banner("").At(0, 90));

        var cachedMark = picture.AddElement(Picture(Art.Emoji("play-button"), 72));
        const float rightEdge = Cover.Width / 2;
        const float bottomEdge = -Cover.Height / 2;
        book.cachedMark = cachedMark.At(rightEdge - 50, bottomEdge + 50).Node;
        return book.button.Node.Add(book);
    }

    // ---- The film ----

    static HbPlayPanel FilmPage(FilmPlayer film)
    {
        var controls = new FilmControls { film = film };
        var panel = new HbPlayPanel { controls = controls };
        var screen = Drawing(new FilmScreen { Film = film }, FilmWidth, FilmHeight).At(0, FilmY);
        panel.pictureButton = screen.Node.Add<Button>();
        panel.resumeButton = ControlButton(Icons.Play, Theme.Green);
        screen.AddElement(panel.resumeButton);
        controls.statusText = Badge("", Theme.Night);
        screen.AddElement(controls.statusText).At(0, -200);

        // The buttons are halfway between the film's left edge and that of the screen.
        var buttonsX = -(FilmWidth / 2 + Screen.Size.X / 2) / 2;
        var buttons = Column(
            controls.playPauseButton = Button(Icons.Pause, Theme.Green),
            panel.exitButton = Button(Icons.Left));
        var page = Layer(screen, buttons.At(buttonsX, FilmY));
        page.Add(controls);
        return page.Add(panel);
    }
}
