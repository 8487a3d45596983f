namespace Whale.Dichoptic.Wolves;

/// <summary>The child looks for wolves that are disguised as sheep. A panel at the top shows the pattern of the wolves' stripes.</summary>
public sealed class WolvesScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 730 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        var game = Add<yqzdlGameManager>();
        Button[] flocks = [.. yqzdlDifficultyData.All.Select((flock, level) => Tile(flock.Patterns[1], flock.Name, Theme.Mist, () => game.Play(level)))];
        var choice = Panel("选一群羊", Row(flocks));
        var sign = Drawing(new RoundedPanel { HasShadow = true }, 1010, 150);
        sign.AddElement(Picture(Art.Emoji("wolf"), 120)).At(-425, 0);
        sign.AddElement(game.hintPatternImage = Picture(yqzdlDifficultyData.All[0].Patterns[0], 126)).At(-290, 0);
        sign.AddElement(game.hintText = Text("")).At(115, 30);
        sign.AddElement(game.remainingWolvesText = Note("")).At(115, -36);
        Pages(
            Panel("羊群里的狼",
                Drawing(new WolfDemo(), 900, 360),
                Text("狼藏在羊群里！它的条纹和牌子上的一样。"),
                Button(Icons.Play, "开始", click: () => choice.Open())),
            choice,
            game.gamePanel = Layer(
                game.sheepContainer = Layer(),
                Row(sign, game.clock = RoundTimer(format: left => $"{MathF.Ceiling(left)}s")).At(-90, 540 - Theme.TopRow)),
            game.victoryPanel = Popup("狼都找到了！",
                game.stars = Stars(),
                Row(Button(Art.Emoji("ewe"), "换一群", Theme.Blue, game.LeaveRound), Button(Icons.Again, "再玩一次", click: game.Play))),
            game.failPanel = Popup("时间到了",
                Text("没关系，再找一次吧！"),
                Row(Button(Art.Emoji("ewe"), "换一群", Theme.Blue, game.LeaveRound), Button(Icons.Again, "再试一次", click: game.Play))));
    }
}
