namespace Whale.LinePuzzles.LiquidSort;

/// <summary>Tubes with layers of coloured water stand on a table. The child pours until each colour has a tube for itself.</summary>
public sealed class LiquidSortScene : GameScene
{
    static readonly Scenery Kitchen = new(Color.Hex("#E2F3FF"), Color.Hex("#B4DBF7"), Color.Clear, Color.Clear, Flecks.Bubbles, 110, new(4, 8));

    static readonly Template Holder = new("dspHolder", node =>
        node.With(new BoxCollider { Size = new(2.9f, 6), Offset = new(0, 2.5f), IsTrigger = true }).Add<dspHolder>());

    protected override Scenery Scenery => Kitchen;
    protected override SoundClip Music => Tunes.CalmSea;

    protected override void Build()
    {
        Sprite(Props.Table, 22.4f).At(0, -4.2f).Order = -1;
        var screens = Add<dspUIManager>();
        var game = screens.levelManager = Root.AddChild("Level").Add(new dspLevelManager { holderPrefab = Holder, uiManager = screens });
        screens.packs = new("倒水瓶", ["简单", "普通", "困难"], Level.Count, (mode, no) => game.Initialize((GameMode)mode, no));
        Pages(
        [
            screens.startPanel = Panel("倒水瓶",
                Drawing(new PourExample(), 900, 440),
                Text("把颜色一样的水倒在一起！"),
                screens.startButton = Button(Signs.Play, "开始")),
            .. screens.packs.Pages,
            screens.gamePanel = Layer(
                screens.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                screens.tutorialText = Banner("先点一瓶，再点另一瓶").At(0, 440),
                screens.undoButton = Button(Signs.Undo, "退一步", Theme.Amber).At(Place.BottomLeft),
                Row(screens.skipButton = Button("跳过", Theme.Grey), screens.restartButton = RestartButton()).At(Place.BottomRight)),
            screens.levelCompletePanel = Popup("",
                screens.toastText = Title(""),
                Picture(Art.Icon("trophy"), 220),
                Row(screens.againButton = Button(Signs.Again, "再玩一次", Theme.Blue), screens.continueButton = Button("下一关", Theme.Green))),
            screens.modeCompletePanel = Popup("恭喜！",
                Text("这一组全部完成了！"),
                screens.menuButton = Button("好的")),
        ]);
    }
}
