namespace Whale.Kit.Showcase;

/// <summary>A game in which a fox walks and collects stars. The camera follows the fox.</summary>
public sealed class WalkScene : GameScene
{
    const float GroundY = -2.6f;
    const float FoxHeight = 2.6f;

    /// <summary>Y coordinate of the fox's centre while it stands on the ground.</summary>
    const float StandingY = GroundY + FoxHeight / 2;

    static readonly Rect VisibleWorld = new(new(-24, -5), new(24, 13));

    protected override Scenery Scenery => Scenery.Meadow with { HillRise = 200 };

    protected override void Build()
    {
        Root.AddChild("Ground").At(0, GroundY - 5).With(new RoundedPanel { Size = new(80, 10), Color = Theme.Green, Radius = 0 });
        foreach (var position in World.Random.Scatter(20, new Rect(new(-23, -1), new(23, 12)), gap: 3))
            WorldPicture(Art.Emoji("star"), 0.9f).At(position.X, position.Y).With(new CircleCollider { IsTrigger = true });

        // The position of a figure is its centre, so a standing one is half its height above the ground.
        var panda = Figure(Art.Emoji("panda"), Theme.Coral, 2.6f).At(-5, GroundY + 1.3f);
        panda.Hat = Art.Emoji("top-hat");
        const float daggerAngle = 225; // In its picture, the dagger points to the lower left.
        Figure(Art.Emoji("rabbit-face"), Theme.Purple, 2.2f).At(6, GroundY + 1.1f).Hold(Art.Emoji("dagger"), daggerAngle);
        var king = Figure(Art.Emoji("smiling-face-with-sunglasses"), Theme.Teal, 2.6f).At(12, GroundY + 1.3f);
        king.Hat = Art.Emoji("crown");
        king.LooksLeft = true;

        var fox = Figure(Art.Emoji("fox"), Theme.Blue, FoxHeight).At(0, StandingY)
            .With(new CircleCollider())
            .With(new Body2D { Type = BodyType.Kinematic });
        fox.Hold(Art.Emoji("magic-wand"), forwardAngle: 45);
        fox.Node.Add(new Walker
        {
            Figure = fox,
            StandingY = StandingY,
            Joystick = Joystick().At(Anchor.BottomLeft),
            HitButton = ControlButton(Art.Icon("sparkles"), Theme.Purple).At(Anchor.BottomRight),
        });
        Add<Camera>().With(new CameraFollower { Target = fox.Node, Limits = VisibleWorld });
    }
}
