namespace Whale.Shooters.CannonMonsters;

/// <summary>The way into the game: begin, or see how it is played.</summary>
public sealed class FbdMainMenuScene : GameScene
{
    protected override Scenery Scenery => Props.CandyNight;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        var menu = Add<FbdMenuManager>();
        Pages(
            menu.menuPanel = Panel("糖果大炮",
                Row([.. Props.Monsters.Select(monster => Picture(monster.Hungry, 200))]),
                Text("小怪兽都饿啦！"),
                Row(menu.startButton = Button(Signs.Play, "开始"), menu.instructionsButton = Button("怎么玩", Theme.Blue))),
            menu.instructionsPanel = Panel("怎么玩",
                Drawing(new FeedingExample(), 900, 420),
                Text("大炮对准小怪兽时，按一下，请它吃糖！"),
                menu.closeButton = Button("知道了", Theme.Green)));
    }
}
