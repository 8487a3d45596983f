namespace Whale.Kit.Showcase;

/// <summary>A game in which a fox walks and collects stars. The camera follows the fox.</summary>
public sealed class WalkScene : GameScene
{
    const float Ground = -2.6f;

    static readonly Rect Room = new(new(-24, -5), new(24, 13));

    protected override Scenery Scenery => Scenery.Meadow with { Rise = 200 };

    protected override void Build()
    {
        Root.AddChild("Ground").At(0, Ground - 5).With(new RoundedPanel { Size = new(80, 10), Color = Theme.Green, Radius = 0 });
        foreach (var position in World.Random.Scatter(20, new Rect(new(-23, -1), new(23, 12)), gap: 3))
            Sprite(Art.Icon("star"), 0.9f).At(position.X, position.Y).With(new CircleCollider { IsTrigger = true });

        Figure(Art.Icon("panda"), Theme.Coral, 2.6f).At(-5, Ground + 1.3f).Hat = Art.Icon("top-hat");
        Figure(Art.Icon("rabbit-face"), Theme.Purple, 2.2f).At(6, Ground + 1.1f).Hold(Art.Icon("dagger"), nose: 225);
        var king = Figure(Art.Icon("smiling-face-with-sunglasses"), Theme.Teal, 2.6f).At(12, Ground + 1.3f);
        (king.Hat, king.LooksLeft) = (Art.Icon("crown"), true);

        var fox = Figure(Art.Icon("fox"), Theme.Blue, 2.6f).At(0, Ground + 1.3f).With(new CircleCollider()).With(new Body2D { Type = BodyType.Kinematic });
        fox.Hold(Art.Icon("magic-wand"), nose: 45);
        fox.Node.Add(new Walker
        {
            Figure = fox,
            Ground = Ground + 1.3f,
            Joystick = Joystick().At(Anchor.BottomLeft),
            HitButton = HoldButton(Art.Sign("sparkles"), Theme.Purple).At(Anchor.BottomRight),
        });
        Add<Camera>().With(new Follower { Target = fox.Node, Room = Room });
    }
}
