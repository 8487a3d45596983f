namespace Whale.TapGames.TapBird;

/// <summary>The way into the game: how it is played, and how far the bird has come.</summary>
public sealed class murenblatzScene : GameScene
{
    protected override Scenery Scenery => Props.Sky;
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        var best = Tag(GameControl.BestScoreText(World.Settings), Theme.Purple);
        Panel("小鸟飞飞",
            Drawing(new FlappingExample(), 900, 420),
            Text("点一下，小鸟就往上飞一点。别碰到铅笔！"),
            Row(best, Button(Signs.Play, "开始", click: () => World.Load("TapBird"))));
    }
}
