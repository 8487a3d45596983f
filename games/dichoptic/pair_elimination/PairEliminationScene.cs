namespace Whale.Dichoptic.PairElimination;

/// <summary>A pier full of animals, two of each kind, and a ship that takes them aboard in pairs.</summary>
public sealed class PairEliminationScene : GameScene
{
    /// <summary>Horizontal position of the middle of the pier. The pier lies between the back button and the ship.</summary>
    const float PierX = -270;

    /// <summary>Vertical position of the row with the back button and the clock. The upper edge of the screen is at 540.</summary>
    const float TopRowY = 540 - Theme.TopRowDistance;

    /// <summary>The hills are blue, so that they look like the waves of the sea.</summary>
    protected override Scenery Scenery { get; } = Scenery.Beach with
    {
        FarHillColor = Color.Hex("#7FD3EE"),
        NearHillColor = Color.Hex("#2E93C8"),
    };

    protected override SoundClip Music => Tunes.Shanty;

    protected override void Build()
    {
        var game = Add<DxGameManager>();
        Pages(
            Panel("动物上船",
                Drawing(new ShipDemo(), 900, 400),
                Text("找出两只一样的小动物，让它们一起上船！"),
                Button(Icons.Play, "开始", click: game.StartGame)),
            game.gamePanel = Layer(
                game.ship = Drawing(new Ship(), 640, 900),
                Picture(Props.Waves, 130).At(0, -540),
                game.animalParent = Layer().At(PierX, 0),
                game.levelText = Badge("", Theme.Purple).At(390, TopRowY),
                game.victoryPanel = Banner("全部上船了！").At(PierX, 60).Node));
    }
}
