namespace Whale.LinePuzzles.PairLinking;

/// <summary>
/// Animals stand on a meadow, two of each kind. The child draws a path from one animal to its twin, and the animal runs there.
/// </summary>
public sealed class PairLinkingScene : GameScene
{
    static readonly Vector2[] DaisyPositions =
    [
        new(-8.2f, 1.2f), new(-7.4f, -4.2f), new(-5.2f, 1.9f), new(-3.9f, -1.6f), new(-0.8f, 0.9f), new(0.9f, -4),
        new(2.7f, 2.1f), new(4.4f, -1.1f), new(6.5f, -3.8f), new(8.1f, 0.7f), new(8.4f, -1.9f),
    ];

    static readonly Template Animal = new("sqsPattern", node =>
    {
        var flower = node.AddChild("futouxiagn");
        flower.AddPicture(Props.Petals, 2.8f).Order = -1; // below the paths
        node.AddPicture(Props.Disc, 1.9f).Order = 1;
        var face = node.AddChild("Face").AddPicture(Props.Disc, 1.45f); // The animal's picture replaces the disc.
        face.Order = 2;
        node.With(new CircleCollider { Radius = 1, IsTrigger = true });
        node.Add(new sqsPattern { spriteRenderer = face, childObject = flower });
    });

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 640 };
    protected override SoundClip Music => Tunes.Farm;

    protected override void Build()
    {
        foreach (var position in DaisyPositions) WorldPicture(Props.Daisy, 0.5f).At(position.X, position.Y).Order = -1;
        var game = Root.AddChild("Game").Add<sqsGameManager>();
        game.patternPrefab = Animal;
        Pages(
            Panel("手牵手",
                Drawing(new PathDemo(), 900, 420),
                Text("画一条路，带它去找朋友。别碰到别的小动物！"),
                Button(Icons.Play, "开始", click: game.StartNewGame)),
            game.gamePanel = Layer(Row(game.levelText = Badge("", Theme.Purple), RestartButton(game.Play)).At(Anchor.TopLeft)),
            game.victoryPanel = Popup("都牵手了！",
                Picture(Art.Emoji("trophy"), 300),
                Button(Icons.Play, "下一关", click: game.StartNextLevel)),
            game.failPanel = Popup("撞到别的小动物了！",
                Text("没关系，绕开它们再走一次。"),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
