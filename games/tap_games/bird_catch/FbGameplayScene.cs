namespace Whale.TapGames.BirdCatch;

/// <summary>Six birds fly around in the sky, and the child chases them in a plane.</summary>
public sealed class FbGameplayScene : GameScene
{
    /// <summary>Half the height of the camera's view, in units.</summary>
    const float HalfHeight = 3.35f;

    static readonly Template Plane = new("Plane", node =>
    {
        // FbPlayerController mirrors and tilts this node.
        var look = node.AddChild("Look");
        // The picture is shifted, so that the plane's nose lines up with the collider that catches the birds.
        look.AddChild("Picture").At(-0.3f, 0).AddPicture(Props.Plane, 1.6f).Order = 3;
        node.Add(new Body2D { Type = BodyType.Kinematic });
        node.Add(new CircleCollider { Radius = 0.5f, IsTrigger = true });
        node.Add<FbPlayerController>();
    });

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Carousel;

    protected override void Build()
    {
        Add<Camera>().HalfHeight = HalfHeight;
        var game = Root.AddChild("Game").Add(new FbGameManager { plane = Plane, birds = [.. Props.Birds.Select(Bird)] });
        Pages(Layer(
            game.joystick = Joystick().At(Anchor.BottomLeft),
            game.scoreText = Counter(Props.Birds[0], "").At(Anchor.TopLeft)));
    }

    static Template Bird(Art look) => new("Bird", node =>
    {
        var body = node.AddChild("Look");
        body.AddPicture(look, 1.3f).Order = 1;

        // The wing's node is where the wing joins the body, because the wing rotates around this point.
        var wing = body.AddChild("Wing").At(-0.1f, 0.03f);
        wing.AddChild("Feathers").At(-0.13f, 0.26f).AddPicture(Props.Wing, 0.55f).Order = 2;
        node.Add(new CircleCollider { Radius = 0.47f, IsTrigger = true });
        node.Add(new FbBirdBehavior { wing = wing });
    });
}
