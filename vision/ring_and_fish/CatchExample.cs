using Whale.Vision.RedBlue;

namespace Whale.Vision.RingAndFish;

/// <summary>Shows in a corner how the finger takes the ring to a fish, twice each time that it comes into view.</summary>
sealed class CatchExample : Example
{
    const int Rounds = 2;

    static readonly Vector2 FishPlace = new(-110, 20);

    readonly Node ring, fish;
    readonly Ring circle = new() { Size = new(130) };

    /// <summary>The ring stays until it has caught the fish.</summary>
    protected override float PressSeconds => 0.9f;

    /// <param name="sea">Holds the ring and the fish.</param>
    public CatchExample(Node sea, Art ring, Art fish)
    {
        (this.ring, this.fish) = (sea.AddChild("Ring"), sea.AddChild("Fish"));
        Pair.Of(ring, 110, this.ring);
        Pair.Of(fish, 70, this.fish);
        this.fish.LocalPosition2D = FishPlace;
        this.fish.Add(circle);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Node.Parent!.GetOrAdd<Group>().Alpha = Round < Rounds ? 1 : 0;
        ring.LocalPosition2D = Finger(FishPlace);
        circle.To = PressShare;
        fish.IsActive = PressShare < 1;
    }

    protected override void Draw(Painter painter) => DrawHand(painter, FishPlace);
}
