namespace Whale.Dichoptic.PairElimination;

/// <summary>A pier full of animals, two of each kind, and a ship that takes them aboard in pairs.</summary>
public sealed class PairEliminationScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    protected override Scenery Scenery { get; } = Scenery.Beach with { Far = Color.Hex("#7FD3EE"), Near = Color.Hex("#2E93C8") };
    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        var game = Add<DxGameManager>();
        Pages(
            Panel("动物上船",
                Drawing(new ShipExample(), 900, 400),
                Text("找出两只一样的小动物，让它们一起上船！"),
                Button(Signs.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                game.ship = Drawing(new Ship(), 1000, 760),
                Picture(Props.Waves, 130).At(0, -490),
                game.animalParent = Layer().At(-475, 0),
                game.levelText = Tag("", Theme.Purple).At(400, 470),
                game.victoryPanel = Banner("全部上船了！").At(-475, 60).Node));
    }
}
