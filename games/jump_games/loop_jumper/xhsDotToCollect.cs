namespace Whale.Jumps.LoopJumper;

/// <summary>A peanut on the hamster wheel, which the hamster collects.</summary>
public sealed class xhsDotToCollect : Component
{
    /// <summary>Seconds that a collected peanut takes to the score.</summary>
    const float FlySeconds = 0.5f;

    /// <summary>Distance between the hamster wheel and the centre of a peanut.</summary>
    const float CenterHeight = 0.5f;

    public Action Collected { get; set; } = () => { };

    xhsGameManager Game => World.Find<xhsGameManager>()!;
    Collider Collider => Node.Get<Collider>()!;

    /// <summary>Moves a new peanut from the centre of the wheel to its position on the wheel.</summary>
    public void Init(float angle)
    {
        Collider.IsEnabled = false;
        var position = Angles.Direction(angle) * (xhsCircle.Radius - CenterHeight);
        this.MoveToLocal(position, Game.timeAnimItemInDotToCollect).Ease(Ease.Linear).Then(Settle);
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
        this.MoveToLocal(Game.ScorePosition, FlySeconds).Ease(Ease.In).Then(Node.Destroy);
        Collected();
    }
}
