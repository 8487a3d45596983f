using Whale.Vision.Gratings;

namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>Game in which the child searches a sheet of stickers for all copies of a picture.</summary>
public sealed class FindPicturesScene : GameScene
{
    /// <summary>Widths of the left and the right column, in screen points.</summary>
    const float Left = 390, Right = 140;

    protected override Scenery Scenery { get; } = new(
        Color.Hex("#FFDC9C"), Color.Hex("#FFC870"), Color.Hex("#FBBB5C"), Color.Hex("#F5AD48"), FloatingObjects.None, 0, default);
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var column = -Screen.Size.X / 2 + Left / 2;
        var sheet = new Vector2((Left - Right) / 2, -70);
        Backgrounds.ChoiceOfStripes();
        var game = Root.AddChild("Game").Add<FiGameManager>();
        game.pictureArea = Drawing(new RoundedPanel { Color = Theme.White.WithAlpha(0.14f) }, Screen.Size.X - Left - Right, 900).At(sheet.X, sheet.Y).Node;
        Pages(
            Panel("找一找",
                Drawing(new StickerDemo(), 1000, 400),
                Text("先看清这张图，再把一样的都找出来！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.pictureArea,
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.remaining = Card(
                    game.remainingImage = Picture(Icons.Play, 220),
                    game.remainingText = Text("")).At(column, -20),
                game.clock = RoundTimer(warnsAt: 15, format: left => $"{(int)left / 60}:{(int)left % 60:00}").At(column, -340),
                game.task = Card(
                    game.targetImage = Picture(Icons.Play, 380),
                    game.taskText = Title("")).At(sheet.X, sheet.Y),
                game.completeImage = Column(Picture(Art.Emoji("party-popper"), 380), Banner("全部找到了！")).At(sheet.X, sheet.Y)),
            game.failPanel = Popup("还没找完",
                Text("没关系，再找一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
