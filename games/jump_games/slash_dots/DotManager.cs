namespace Whale.Jumps.SlashDots;

/// <summary>A fruit or a thorn that hangs on a string in the ring. The kitten slashes fruits, but mustn't touch thorns.</summary>
public sealed class DotManager : Component
{
    public required GameManager Game { get; init; }
    public required Fruit Fruit { get; init; }

    public required Dot Dot { get; init; }

    /// <summary>Whether this is a thorn and not a fruit.</summary>
    public bool isBlack => Dot.isBlack;

    float size => Dot.Size;

    protected override void OnCreate()
    {
        Node.LocalAngle = Angles.FromDirection(Node.LocalPosition2D) - 90;
        Node.Add(new Line { Points = { default, new(0, -Node.LocalPosition2D.Length()) }, Width = 0.1f, Colors = [isBlack ? Theme.Red : Props.Twig], Order = 1 });
        Node.AddPicture(isBlack ? Props.Thorn : Fruit.Whole, size).Order = 3;
        // Fruits have larger colliders than thorns, so that fruits are easier to hit and thorns are easier to avoid.
        Node.Add(new CircleCollider { Radius = size * (isBlack ? 0.42f : 0.5f), IsTrigger = true });
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<GuyAnim>() != null) Game.GameOverLogic(this);
    }

    /// <summary>Splits the fruit into two halves, which fall down.</summary>
    public void Slash()
    {
        var (parent, position) = (World.SceneRoot, Node.Position);
        Burst.ShowAt(parent, position, BurstLook.Drops, Fruit.Juice, size * 2.4f).Order = 6;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var half = parent.AddChild("Half").AddPicture(Fruit.Half, size).Node;
            half.Get<Picture>()!.Order = 4;
            (half.Position, half.LocalScale) = (position, new(side, 1, 1));
            half.MoveBy(new(side * 2, 0), 0.7f).Ease(Ease.Linear);
            half.Animate(0, 1, 0.7f, t => half.Position2D = new(half.Position2D.X, position.Y + 4 * t - 9 * t * t));
            half.TurnBy(-side * 200, 0.7f);
            half.FadeTo(0, 0.25f).Delay(0.45f).Then(half.Destroy);
        }
        Node.Destroy();
    }
}
