namespace Whale.Kit.Showcase;

/// <summary>Levels to choose from. To win one here is easy.</summary>
public sealed class LevelsScene : GameScene
{
    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var game = Add<LevelsGame>();
        Pages(
            Panel("选择关卡", game.levels = Levels(30, game)),
            game.gamePanel = Panel("你得了几颗星？", Row([.. Enumerable.Range(1, 3).Select(stars => Button($"{stars}", Theme.Amber, () => game.Win(stars)))])),
            game.winPanel = Popup("过关了！", game.levels.NextButton()));
    }
}
