using Whale.Vision.Gratings;

namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>Game in which the child searches a sheet of stickers for all copies of a picture.</summary>
public sealed class FindPicturesScene : GameScene
{
    /// <summary>Width of the column with the number of remaining pictures and the clock, in screen points.</summary>
    const float LeftColumnWidth = 390;

    /// <summary>Width of the free column on the right, in screen points.</summary>
    const float RightColumnWidth = 140;

    protected override Scenery Scenery { get; } = new(
        TopColor: Color.Hex("#FFDC9C"),
        BottomColor: Color.Hex("#FFC870"),
        FarHillColor: Color.Hex("#FBBB5C"),
        NearHillColor: Color.Hex("#F5AD48"),
        FloatingObjects.None,
        FloatingObjectSize: 0,
        Drift: default);
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var columnX = -Screen.Size.X / 2 + LeftColumnWidth / 2;
        var sheetCenter = new Vector2((LeftColumnWidth - RightColumnWidth) / 2, -80);
        var sheetWidth = Screen.Size.X - LeftColumnWidth - RightColumnWidth;
        // Stripes behind the stickers train the eye. The child chooses their width when the scene opens.
        Backgrounds.AddChoiceOfStripes();
        var game = Root.AddChild("Game").Add<FiGameManager>();
        var sheet = Drawing(new RoundedPanel { Color = Theme.White.WithAlpha(0.14f) }, sheetWidth, 880);
        game.pictureArea = sheet.At(sheetCenter.X, sheetCenter.Y).Node;
        // The two play icons are placeholders. Each level replaces them with the picture to find.
        Pages(
            Panel("找一找",
                Drawing(new StickerDemo(), 1000, 400),
                Text("先看清这张图，再把一样的都找出来！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.pictureArea,
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.remainingCard = Card(
                    game.remainingImage = Picture(Icons.Play, 220),
                    game.remainingText = Text("")).At(columnX, -20),
                game.clock = RoundClock(warnsAt: 15, format: seconds => $"{(int)seconds / 60}:{(int)seconds % 60:00}").At(columnX, -340),
                game.taskCard = Card(
                    game.targetImage = Picture(Icons.Play, 380),
                    game.taskText = Title("")).At(sheetCenter.X, sheetCenter.Y),
                game.completeImage = Column(Picture(Art.Emoji("party-popper"), 380), Banner("全部找到了！")).At(sheetCenter.X, sheetCenter.Y)),
            game.failPanel = TimeUpPopup("还没找完",
                Text("没关系，再找一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
