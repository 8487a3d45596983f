namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Animals of two kinds sit on a seesaw. The child taps the kind with more animals.</summary>
public sealed class SeesawScene : GameScene
{
    const float AnimalSize = 0.95f;
    const float BeamLength = 7.8f;

    /// <summary>All of these animals are tall, because a second row of animals stands on the heads of the first.</summary>
    static readonly Art[] Animals =
    [
        Art.Emoji("rabbit"), Art.Emoji("monkey"), Art.Emoji("penguin"), Art.Emoji("owl"),
        Art.Emoji("duck"), Art.Emoji("front-facing-baby-chick"), Art.Emoji("chipmunk"), Art.Emoji("black-cat"),
    ];

    static readonly float[] TulipXs = [-2.8f, -2.35f, -1.9f, -1.45f, 1.45f, 1.9f, 2.35f, 2.8f];

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Playful;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = 2.6f;
        WorldPicture(Art.Emoji("sun-with-face"), 0.9f).At(-3, 1.7f);
        WorldPicture(Props.Lawn, 26).At(0, -3.2f);
        var screens = Root.AddChild("Screens").Add(new KsUIManager
        {
            animalSprites = Animals,
            successImage = Art.Emoji("star-struck"),
            failImage = Art.Emoji("thinking-face"),
        });
        var game = Root.AddChild("Game").Add(new KsGameManager
        {
            uiManager = screens,
            seeSawController = AddSeesaw(),
            flowers = Add(new Flowers { All = [.. TulipXs.Select(AddTulip)] }),
            animalPrefabs = [.. Animals.Select(AnimalTemplate)],
        });
        // The animals on the two buttons are placeholders. Each question replaces them.
        Pages(
            Panel("跷跷板",
                Drawing(new SeesawDemo(Animals), 900, 430),
                Text("哪种小动物更多？点一点它！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                screens.leftAnimalButton = PictureButton(Animals[0]).At(Anchor.BottomLeft),
                screens.rightAnimalButton = PictureButton(Animals[1]).At(Anchor.BottomRight)));
        screens.gamePanel = game.gamePanel;
    }

    static Node AddTulip(float x) => WorldPicture(Art.Emoji("tulip"), 0.55f).At(x, -1.9f).Node;

    KsSeeSawController AddSeesaw()
    {
        var seesaw = Root.AddChild("Seesaw").At(0, -0.13f);
        seesaw.AddChild("Stand").At(0, -0.6f).AddPicture(Props.Stand, 1.9f);
        var beam = seesaw.AddChild("Beam");
        beam.AddPicture(Props.Beam, BeamLength).Order = 1;
        return seesaw.Add(new KsSeeSawController
        {
            beam = beam,
            leftPlatform = beam.AddChild("Left seats").At(-1.75f, 0.15f),
            rightPlatform = beam.AddChild("Right seats").At(1.75f, 0.15f),
        });
    }

    static Template AnimalTemplate(Art look) => new("Animal", node =>
    {
        node.AddPicture(look, AnimalSize);
        node.Add(new BoxCollider2D { Size = new(AnimalSize), IsTrigger = true }); // can be tapped
        node.Add(new KsAnimalController { idleAnimationSpeed = 4, idleAnimationAmount = 0.04f });
        node.UniformScale = 0;
        node.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    });
}
