namespace Whale.Jumps.LoopJumper;

/// <summary>A peanut on the hamster wheel, which the hamster collects.</summary>
public sealed class xhsDotToCollect : Component
{
    /// <summary>Seconds that a new peanut takes from the centre of the wheel to its position.</summary>
    const float timeAnimItemInDotToCollect = 0.3f;

    /// <summary>Seconds that a collected peanut takes to the score.</summary>
    const float FlySeconds = 0.5f;

    /// <summary>Distance between the hamster wheel and the centre of a peanut.</summary>
    const float CenterHeight = 0.5f;

    public Action Collected { get; set; } = () => { };

    Collider Collider => Node.Get<Collider>()!;

    /// <summary>
    /// World position of the score near the upper left corner of the screen, to which collected peanuts fly. It is also a local position,
    /// because the parent of the peanuts is at the origin of the world.
    /// </summary>
    static Vector2 ScorePosition
    {
        get
        {
            const float halfScreenHeight = 5;
            var halfScreenWidth = halfScreenHeight * Screen.Size.X / Screen.Size.Y;
            return new(2.6f - halfScreenWidth, 4);
        }
    }

    /// <summary>Moves a new peanut from the centre of the wheel to its position on the wheel.</summary>
    public void Init(float angle)
    {
        Collider.IsEnabled = false;
        var position = Angles.Direction(angle) * (xhsCircle.Radius - CenterHeight);
        this.MoveToLocal(position, timeAnimItemInDotToCollect).Ease(Ease.Linear).Then(Settle);
    }

    void Settle()
    {
        Collider.IsEnabled = true;
        this.ScaleTo(0.85f, 0.3f).PingPong().Repeat();
    }

    /// <summary>Collects the peanut, which flies to the score. The "DO" is just the word "do".</summary>
    public void DOCollect()
    {
        Collider.IsEnabled = false;
        this.StopTweens();
        this.MoveToLocal(ScorePosition, FlySeconds).Ease(Ease.In).Then(Node.Destroy);
        Collected();
    }
}
