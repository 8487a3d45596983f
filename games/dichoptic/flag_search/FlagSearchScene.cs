namespace Whale.Dichoptic.FlagSearch;

/// <summary>Fifty flags hang on a wall. The child finds the eight that match the flag at the top of the screen.</summary>
public sealed class FlagSearchScene : GameScene
{
    protected override Scenery Scenery => Scenery.Calm with { TopColor = Color.Hex("#7CCBF5"), BottomColor = Color.Hex("#2F86D1") };
    protected override SoundClip Music => Tunes.Detective;

    protected override void Build()
    {
        BackgroundStripes.LetChildChoose();

        var game = Add<FtfGameManager>();
        var flags = OnWall(Row()); // The generator arranges the flags in several rows.
        flags.Get<Layout>()!.Gap = new(20, 42);
        game.flagGenerator = Add(new FtfFlagGenerator { flagsContainer = flags });

        var targetPanel = Drawing(new RoundedPanel(), 620, 164);
        game.targetFlagImage = targetPanel.AddElement(Drawing(new FlagPicture(), 184, 138)).At(-178, 0);
        game.remainingFlagsText = targetPanel.AddElement(Text("")).At(105, 0);
        Pages(
            Panel("找国旗",
                Drawing(new FlagDemo(), 1000, 420),
                Text("看看要找哪面国旗，把一样的都找出来！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                flags,
                Row(targetPanel, game.clock = RoundClock(format: secondsLeft => $"{MathF.Ceiling(secondsLeft)}s")).At(Anchor.Top),
                game.victoryImage = Result("party-popper", "全部找到了！"),
                game.defeatImage = Result("hourglass-done", "时间到，再找一次！")));
    }

    static Node Result(string emoji, string text) => OnWall(Column(Picture(Art.Emoji(emoji), 400), Banner(text)));

    /// <summary>Puts a widget in the middle of the wall.</summary>
    static Node OnWall(Node node)
    {
        var middle = BoardArea.Bounds.Center;
        return node.At(middle.X, middle.Y);
    }
}
