namespace Whale.Jumps.SlashDots;

/// <summary>A single fruit or thorn, which hangs on a string in the ring. The kitten slashes fruits, but mustn't touch thorns.</summary>
public sealed class DotManager : Component
{
    /// <summary>Seconds for which the halves of a slashed fruit fall.</summary>
    const float FallSeconds = 0.7f;

    public required GameManager Game { get; init; }

    /// <summary>The kind of fruit in this ring. A thorn doesn't use it.</summary>
    public required Fruit Fruit { get; init; }

    public required Dot Dot { get; init; }

    /// <summary>Whether this is a thorn and not a fruit.</summary>
    public bool isBlack => Dot.isBlack;

    float size => Dot.Size;

    protected override void OnCreate()
    {
        // The dot's own y axis points away from the centre of the ring, so the string leads straight down to the centre.
        var distanceToCenter = Node.LocalPosition2D.Length();
        Node.LocalAngle = Angles.FromDirection(Node.LocalPosition2D) - 90;
        var isThorn = isBlack;
        Node.Add(new Line
        {
            Points = { default, new(0, -distanceToCenter) },
            Width = 0.1f,
            Colors = [isThorn ? Theme.Red : Props.TwigColor],
            Order = 1,
        });
        Node.AddPicture(isThorn ? Props.Thorn : Fruit.Whole, size).Order = 3;

        // Fruits have larger colliders than thorns, so that fruits are easier to hit and thorns are easier to avoid.
        var radius = size * (isThorn ? 0.42f : 0.5f);
        Node.Add(new CircleCollider { Radius = radius, IsTrigger = true });
    }

    protected override void OnContactStart(Contact contact)
    {
        var isKitten = contact.OtherNode.Get<GuyAnim>() != null;
        if (isKitten) Game.GameOverLogic(this); // slashes a fruit, or ends the round at a thorn
    }

    /// <summary>Splits the fruit into two halves, which fall down.</summary>
    public void Slash()
    {
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Drops, Fruit.Juice, size * 2.4f).Order = 6;
        DropHalf(side: -1);
        DropHalf(side: 1);
        Node.Destroy();
    }

    /// <param name="side">-1 for the left half, and 1 for the right one.</param>
    void DropHalf(int side)
    {
        // The half is a child of the scene, because the ring keeps rotating.
        var half = World.SceneRoot.AddChild("Half");
        half.AddPicture(Fruit.Half, size).Order = 4;
        half.Position = Node.Position;
        half.LocalScale = new(side, 1, 1);

        var startY = Node.Position.Y;
        // MoveBy moves the half sideways. The second animation then overwrites only the height.
        half.MoveBy(new(side * 2, 0), FallSeconds).Ease(Ease.Linear);
        half.Animate(from: 0, to: 1, FallSeconds, progress =>
        {
            // Rises a little before it falls.
            var y = startY + 4 * progress - 9 * progress * progress;
            half.Position2D = new(half.Position2D.X, y);
        });
        half.TurnBy(-side * 200, FallSeconds);
        half.FadeTo(0, 0.25f).Delay(0.45f).Then(half.Destroy);
    }
}
