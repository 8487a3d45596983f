namespace Whale.TapGames.BirdCatch;

public sealed class FbMainMenuScene : GameScene
{
    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        Pages(Panel("飞机追小鸟",
            Drawing(new ChaseDemo(), 1000, 440),
            Text("推一推摇杆，飞去碰小鸟！"),
            Button(Icons.Play, "开始", click: () => World.Load("FbGameplay"))));
    }
}
