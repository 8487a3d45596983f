namespace Whale.Shooters.CannonMonsters;

/// <summary>The first page, with buttons to start the game and to see how it is played.</summary>
public sealed class FbdMainMenuScene : GameScene
{
    protected override Scenery Scenery => Props.CandyNight;
    protected override SoundClip Music => Tunes.Dance;

    protected override void Build()
    {
        Node instructionsPanel = null!;
        Pages(
            Panel("糖果大炮",
                Drawing(new FeedingDemo(), 900, 420),
                Text("小怪兽都饿啦！请它们吃糖！"),
                Row(
                    Button(Icons.Play, "开始", click: () => FbdSceneTransitionManager.LoadScene(World, "FbdGameScene")),
                    Button(Art.Emoji("backhand-index-pointing-up"), "怎么玩", Theme.Blue, click: () => instructionsPanel.Open()))),
            instructionsPanel = Panel("怎么玩",
                Drawing(new FeedingDemo(), 900, 420),
                Text("大炮对准小怪兽时，按一下糖果按钮，请它吃糖！"),
                Text("糖没喂到，就要等大炮去拿新的。"),
                Button("知道了", Theme.Green, click: () => instructionsPanel.Close())));
    }
}
