using Whale.Vision.Gratings;

namespace Whale.Dichoptic.FlagSearch;

/// <summary>Fifty flags hang on a wall, and the child finds the eight that are like the one beside them.</summary>
public sealed class FlagSearchScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    /// <summary>Where the wanted flag and the time stand.</summary>
    const float ColumnAt = -945;

    static readonly Vector2 Wall = new(220, -70);

    protected override Scenery Scenery => Scenery.Calm with { High = Color.Hex("#7CCBF5"), Low = Color.Hex("#2F86D1") };
    protected override SoundClip Music => Tunes.Detective;

    protected override void Build()
    {
        Backgrounds.ChoiceOfStripes().tuichuButton.At(Place.BottomLeft);
        var game = Add<FtfGameManager>();
        var flags = Grid(FtfFlagGenerator.Columns).At(Wall.X, Wall.Y);
        flags.Get<Layout>()!.Gap = new(20, 24);
        game.flagGenerator = Add(new FtfFlagGenerator { flagsContainer = flags });
        Pages(
            Panel("找国旗",
                Drawing(new FlagExample(), 1000, 420),
                Text("把一样的国旗都找出来！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                flags,
                Card(
                    game.targetFlagImage = Drawing(new FlagPicture(), 280, 210),
                    game.remainingFlagsText = Text("")).At(ColumnAt, 20),
                game.clock = Clock(written: left => $"{MathF.Ceiling(left)}s").At(ColumnAt, -320),
                game.victoryImage = Result(game.stars = Stars(), "全部找到了！"),
                game.defeatImage = Result(Picture(Art.Icon("hourglass-done"), 400), "时间到，再找一次！")));
    }

    static Node Result(Entity picture, string text) => Column(picture, Banner(text)).At(Wall.X, Wall.Y);
}
