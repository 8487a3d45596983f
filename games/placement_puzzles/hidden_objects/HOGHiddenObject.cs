namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>An object in the pile. At the end of a round it is thrown up and falls off the screen.</summary>
public sealed class HOGHiddenObject : Component
{
    const float Gravity = 9.8f;

    Vector2 velocity;

    /// <summary>Degrees per second.</summary>
    float spin;

    /// <summary>Whether this is one of the objects that the child has to find.</summary>
    public required bool isHidden { get; init; }

    /// <summary>Whether the child has found this object.</summary>
    public bool isClicked { get; private set; }

    /// <summary>Disables the component until the object is thrown, so that hundreds of resting objects don't slow down the game.</summary>
    protected override void OnCreate() => IsEnabled = false;

    /// <summary>Marks the object as found, and lets it disappear.</summary>
    public void ObjectFind()
    {
        isClicked = true;
        this.MarkCorrect();
        Node.Get<Picture>()!.Order++; // in front of the other wanted objects
        Node.ScaleTo(2.2f, 0.3f).Ease(Ease.OutBack);
        Node.FadeTo(0, 0.3f).Delay(0.25f).Then(Node.Destroy);
    }

    public void ObjectHint() => Node.PunchScale(1.45f).Repeat(2);

    /// <param name="spin">Degrees per second.</param>
    public void Throw(Vector2 velocity, float spin)
    {
        this.velocity = velocity;
        this.spin = spin;
        IsEnabled = true;
        Node.DestroyAfter(3); // By then, it has fallen off the screen.
    }

    protected override void OnUpdate()
    {
        velocity.Y -= Gravity * Time.Delta;
        Node.Position2D += velocity * Time.Delta;
        Node.LocalAngle += spin * Time.Delta;
    }
}
