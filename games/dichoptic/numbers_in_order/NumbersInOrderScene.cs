namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Bubbles with numbers, seen by one eye alone. The child pops them in their order.</summary>
public sealed class NumbersInOrderScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Even(Theme.Night);
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var game = Add<shxqGameManager>();
        var field = Layer().Add<Field>();
        var complete = Banner("太棒了！");
        var level = Tag("", Theme.Purple);
        var tray = Drawing(new Plate { Color = Theme.Night }, 2304, 844).At(0, -82);
        var levels = tray.Node.Add(new shxqLevelManager { gameManager = game, levelText = level, levelCompleteUI = complete });

        var screens = Root.AddChild("Screens").Add(new shxqUIManager { gameManager = game, levelManager = levels, field = field });
        screens.selectionPanel = EyePanel(screens.SelectEye);
        screens.startGamePanel = Panel("数字泡泡",
            Drawing(new OrderExample(), 900, 400),
            Text("戴上红蓝眼镜。从 1 开始，按顺序点泡泡！"),
            screens.startButton = Button(Signs.Play, "开始"));
        screens.gameplayPanel = Layer(tray, complete, Row(screens.backButton = Button(Glasses.Worn, Theme.White), level).At(Place.TopLeft));
        Pages(screens.selectionPanel, screens.startGamePanel, screens.gameplayPanel);
    }
}
