namespace Whale.Kit.Showcase;

/// <summary>Levels to choose from. To win one here is easy.</summary>
public sealed class LevelsScene : GameScene
{
    protected override Scenery Scenery => Scenery.Space;

    protected override void Build()
    {
        var (levels, chosen) = (default(Levels)!, 0);
        var (choice, play) = (default(Node)!, default(Node)!);
        Pages(
            choice = Panel("选择关卡", levels = Levels(30, level =>
            {
                chosen = level;
                play.Open(back: () => choice.Open());
            })),
            play = Panel("你得了几颗星？", Row([.. Enumerable.Range(1, 3).Select(stars => Button($"{stars}", Theme.Amber, () =>
            {
                levels.Win(chosen, stars);
                choice.Open();
            }))])));
    }
}
