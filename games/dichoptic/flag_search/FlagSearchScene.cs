namespace Whale.Dichoptic.FlagSearch;

/// <summary>Fifty flags hang on a wall, and the child finds the eight that are like the one beside them.</summary>
public sealed class FlagSearchScene : GameScene
{
    /// <summary>Where the wanted flag and the time stand.</summary>
    const float ColumnAt = -945;

    static readonly Vector2 Wall = new(220, -70);

    protected override Scenery Scenery => Scenery.Calm with { High = Color.Hex("#7CCBF5"), Low = Color.Hex("#2F86D1") };
    protected override SoundClip Music => Tunes.Detective;

    protected override void Build()
    {
        var screens = Add<FtfUIManager>();
        var flags = Grid(FtfFlagGenerator.Columns).At(Wall.X, Wall.Y);
        flags.Get<Layout>()!.Gap = new(20, 24);
        Root.AddChild("Game").Add(new FtfGameManager
        {
            uiManager = screens,
            flagGenerator = Add(new FtfFlagGenerator { flagsContainer = flags }),
            audioManager = Add<FtfAudioManager>(),
        });
        Pages(
            screens.startPanel = Panel("找国旗",
                Drawing(new FlagExample(), 1000, 420),
                Text("把一样的国旗都找出来！"),
                screens.startButton = Button(Signs.Play, "开始")),
            screens.gamePanel = Layer(
                flags,
                Card(
                    screens.targetFlagImage = Drawing(new FlagPicture(), 280, 210),
                    screens.remainingFlagsText = Text("")).At(ColumnAt, 20),
                screens.clock = Clock(written: left => $"{MathF.Ceiling(left)}s").At(ColumnAt, -320),
                screens.victoryImage = Result("trophy", "全部找到了！"),
                screens.defeatImage = Result("hourglass-done", "时间到，再找一次！")));
    }

    static Node Result(string icon, string text) => Column(Picture(Art.Icon(icon), 400), Banner(text)).At(Wall.X, Wall.Y);
}
