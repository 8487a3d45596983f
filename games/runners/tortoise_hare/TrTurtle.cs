namespace Whale.Runners.TortoiseHare;

/// <summary>The tortoise, which changes lanes. Its picture blinks, at first faintly and then more and more strongly.</summary>
public sealed class TrTurtle : Component
{
    const float BlinkSeconds = 0.1f;
    const float PauseSeconds = 2;

    const float LowestOpacity = 0.5f;
    const float BlinksToLowestOpacity = 25;

    public Picture picture;
    public Button moveUpButton, moveDownButton;
    public TrGameManager game;

    /// <summary>Points at the tortoise until its first jump, so that the child doesn't confuse it with the hare.</summary>
    public Picture arrow;

    /// <summary>A pale tortoise that marks the free lane. The guide hand taps it for as long as the child needs help.</summary>
    public Picture goal;

    /// <summary>Index of the lane, counted from the bottom.</summary>
    public int currentLane { get; private set; }

    protected override void OnCreate()
    {
        moveUpButton.OnPress(() => Move(1));
        moveDownButton.OnPress(() => Move(-1));
    }

    public void ResetTurtle()
    {
        currentLane = 1;
        Node.Position2D = new(0, TrScreenAdapter.AdaptedLanePositions[currentLane]);
        picture.StopTweens();
        picture.Node.LocalPosition2D = Vector2.Zero;
        Blink(0);
        arrow.Node.Show();
    }

    /// <summary>Restarts the blinking after a collision.</summary>
    public void StartBlinking() => Blink(PauseSeconds);

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) FollowFinger();
        var free = game.obstacleSpawner.FreeLane ?? currentLane;
        goal.Node.Position2D = new(0, TrScreenAdapter.AdaptedLanePositions[free]);
        goal.Node.IsActive = game.ShowGuideHand(free == currentLane ? null : goal);
    }

    /// <summary>Moves the tortoise to the lane that the child has tapped.</summary>
    void FollowFinger()
    {
        var finger = World.Pointer.ScreenToWorld(Input.PointerPosition).Y;
        var lane = Enumerable.Range(0, TrScreenAdapter.AdaptedLanePositions.Count).MinBy(lane => MathF.Abs(TrScreenAdapter.AdaptedLanePositions[lane] - finger));
        if (lane != currentLane) Move(lane - currentLane);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag == "zhangai") game.OnTurtleHitObstacle();
    }

    void Move(int lanes)
    {
        var (from, lane) = (picture.Node.Position2D, currentLane + lanes);
        if (!game.IsPlaying || lane < 0 || lane >= TrScreenAdapter.AdaptedLanePositions.Count) return;
        currentLane = lane;
        arrow.Node.Hide();
        Node.Position2D = new(0, TrScreenAdapter.AdaptedLanePositions[lane]);
        picture.StopTweens();
        picture.Node.Position2D = from;
        picture.MoveToLocal(Vector2.Zero, 0.12f);
        Sound.Play(Sounds.Jump);
    }

    void Blink(float pause)
    {
        StopCoroutines();
        Run(ContinuousBlinking(pause));
    }

    IEnumerator<Wait> ContinuousBlinking(float pause)
    {
        picture.Tint = Color.White;
        yield return Wait.Seconds(pause);
        for (var blink = 1; ; blink++)
        {
            picture.Tint = Color.White.WithAlpha(float.Lerp(1, LowestOpacity, MathF.Min(1, blink / BlinksToLowestOpacity)));
            yield return Wait.Seconds(BlinkSeconds);
            picture.Tint = Color.White;
            yield return Wait.Seconds(BlinkSeconds);
        }
    }
}
