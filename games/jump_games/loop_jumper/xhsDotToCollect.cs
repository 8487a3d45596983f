namespace Whale.Jumps.LoopJumper;

/// <summary>A peanut on the hamster wheel, which the hamster collects.</summary>
public sealed class xhsDotToCollect : Component
{
    const float timeAnimItemInDotToCollect = 0.3f, FlySeconds = 0.5f;

    /// <summary>Distance between the hamster wheel and the centre of a peanut.</summary>
    const float Height = 0.5f;

    /// <summary>Position of the score on the screen, to which collected peanuts fly.</summary>
    static Vector2 Counter => new(2.6f - 5 * Screen.Size.X / Screen.Size.Y, 4);

    public Action Collected { get; set; } = () => { };

    Collider Collider => Node.Get<Collider>()!;

    /// <summary>Moves a new peanut from the centre of the wheel to its position on the wheel.</summary>
    public void Init(float angle)
    {
        Collider.IsEnabled = false;
        this.MoveToLocal(Angles.Direction(angle) * (xhsCircle.Radius - Height), timeAnimItemInDotToCollect).Ease(Ease.Linear).Then(Settle);
    }

    void Settle()
    {
        Collider.IsEnabled = true;
        this.ScaleTo(0.85f, 0.3f).PingPong().Repeat();
    }

    public void DOCollect()
    {
        Collider.IsEnabled = false;
        this.StopTweens();
        this.MoveToLocal(Counter, FlySeconds).Ease(Ease.In).Then(Node.Destroy);
        Collected();
    }
}
