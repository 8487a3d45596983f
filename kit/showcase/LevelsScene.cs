namespace Whale.Kit.Showcase;

/// <summary>A list of levels. Each level is won with one click.</summary>
public sealed class LevelsScene : GameScene
{
    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var game = Add<LevelsGame>();
        Pages(
            Panel("选择关卡", game.levels = Levels(30, game)),
            game.gamePanel = Panel("这一关很容易", Button(Icons.Play, "过关", click: game.Win)),
            game.winPanel = Popup("过关了！", game.levels.NextButton()));
    }
}
