namespace Whale.Dichoptic.Wolves;

/// <summary>The child looks for wolves that are disguised as sheep. A panel at the top shows the pattern of the wolves' stripes.</summary>
public sealed class WolvesScene : GameScene
{
    /// <summary>Vertical position of the row with the back button and the clock. The upper edge of the screen is at 540.</summary>
    const float TopRowY = 540 - Theme.TopRowDistance;

    /// <summary>The meadow reaches up to the panel with the hint, because sheep stand everywhere below the panel.</summary>
    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 730 };

    protected override void Build()
    {
        var game = Add<yqzdlGameManager>();
        // The child chooses the difficulty by choosing a flock.
        Button[] flockButtons = [.. game.difficulties.Select((flock, level) => FlockButton(flock, level, game))];
        var flockPanel = Panel("选一群羊", Row(flockButtons));

        var hintPanel = Drawing(new RoundedPanel { HasShadow = true }, 1010, 150);
        hintPanel.AddElement(Picture(Art.Emoji("wolf"), 120)).At(-425, 0);
        var placeholder = game.difficulties[0].Patterns[0]; // Each round shows the pattern of its wolves instead.
        game.hintPatternImage = hintPanel.AddElement(Picture(placeholder, 126)).At(-290, 0);
        game.hintText = hintPanel.AddElement(Text("")).At(115, 30);
        game.remainingWolvesText = hintPanel.AddElement(Note("")).At(115, -36);
        Pages(
            Panel("羊群里的狼",
                Drawing(new WolfDemo(), 900, 360),
                Text("狼藏在羊群里！它的条纹和牌子上的一样。"),
                Button(Icons.Play, "开始", click: () => flockPanel.Open())),
            flockPanel,
            game.gamePanel = Layer(
                game.sheepContainer = Layer().With(new yqzdlGameAreaVisualizer()),
                Row(hintPanel, game.clock = RoundClock(format: secondsLeft => $"{MathF.Ceiling(secondsLeft)}s"))
                    .At(-90, TopRowY)),
            game.victoryPanel = Popup("狼都找到了！",
                game.stars = Stars(),
                Row(OtherFlockButton(game), Button(Icons.Again, "再玩一次", click: game.Play))),
            game.failPanel = TimeUpPopup("时间到了",
                Text("没关系，再找一次吧！"),
                Row(OtherFlockButton(game), Button(Icons.Again, "再试一次", click: game.Play))));
    }

    static Button FlockButton(yqzdlDifficultyData flock, int level, yqzdlGameManager game)
    {
        var diagonalStripes = flock.Patterns[1];
        return PictureButton(diagonalStripes, flock.Name, Theme.Mist, () => game.Play(level));
    }

    static Button OtherFlockButton(yqzdlGameManager game) => Button(Art.Emoji("ewe"), "换一群", Theme.Blue, game.LeaveRound);
}
