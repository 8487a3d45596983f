namespace Whale.LinePuzzles.OneStroke;

/// <summary>An animal wants to step on every stone of a garden once. The child draws its way in one stroke.</summary>
public sealed class OneStrokeScene : GameScene
{
    static readonly Template Block = new("ybhcOneLineBlock", node =>
    {
        var fill = node.AddChild("Fill").Sprite(Props.Stone, 0.94f);
        fill.Node.LocalScale = new(0);
        node.Add(new ybhcOneLineBlock { fillObj = fill, wallRender = node.AddChild("Wall").Sprite(Art.Icon("deciduous-tree"), 0.9f) });
    });

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var game = Add<ybhcGameManager>();
        game.gameplay = Root.AddChild("Gameplay").Add(new ybhcOneLineGameplayControl { blockPrefap = Block });
        game.packs = new("一笔画", ybhcGameManager.PackNames, Level.Count, game.StartLevel);
        Pages(
        [
            game.startPanel = Panel("一笔画",
                Drawing(new StrokeExample(), 760, 400),
                Text("一笔走完所有的格子，每格只走一次！"),
                game.startButton = Button(Signs.Play, "开始")),
            .. game.packs.Pages,
            game.gamePanel = Layer(
                game.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                game.hintButton = Button(Art.Icon("light-bulb"), "提示", Theme.Amber).At(Place.BottomLeft),
                game.restartButton = RestartButton().At(Place.BottomRight)),
            game.popupHint = Popup("要看看怎么走吗？",
                Row(Picture(Art.Icon("light-bulb"), 120), game.hintText = Number("")),
                Row(game.cancelButton = Button("自己想", Theme.Blue), game.useHintButton = Button("看提示", Theme.Amber))),
            game.popupWin = Popup("走完了！",
                Picture(Art.Icon("trophy"), 220),
                Row(game.againButton = Button(Signs.Again, "再玩一次", Theme.Blue), game.nextButton = Button("下一关", Theme.Green))),
        ]);
    }
}
