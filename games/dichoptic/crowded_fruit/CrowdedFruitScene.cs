namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A crate with different kinds of fruit. The child has to find every fruit of one kind.</summary>
public sealed class CrowdedFruitScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;

    protected override void Build()
    {
        BackgroundStripes.LetChildChoose();

        var game = Add<yjzsgGameManager>();
        // The crate is slightly larger than the grid of fruit that the spawner puts into it.
        var crate = Drawing(new Crate(), 1890, 880).At(BoardArea.Bounds.Center.X, BoardArea.Bounds.Center.Y);
        game.spawner = crate.Node.Add<yjzsgFruitSpawner>();

        var targetPanel = Drawing(new RoundedPanel(), 450, 140);
        game.targetFruitImage = targetPanel.AddElement(Picture(Fruit.Kinds[0], 112)).At(-140, 0);
        game.remainingCountText = targetPanel.AddElement(Text("")).At(60, 0);
        // StartGame begins with the first level, and Play with the level that the child has reached.
        Pages(
            Panel("找水果",
                Drawing(new SearchDemo(), 900, 400),
                Text("看看要找哪种水果，把一样的都找出来！"),
                Button(Icons.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                crate,
                Row(game.levelText = Badge("", Theme.Green), targetPanel, game.clock = RoundClock(warnsAt: 30)).At(Anchor.Top)),
            game.victoryPanel = Popup("全部找到了！",
                Picture(Art.Emoji("party-popper"), 260),
                Button(Icons.Play, "下一关", Theme.Green, game.Play)),
            game.failPanel = TimeUpPopup("时间到了",
                Text("没关系，再找一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
