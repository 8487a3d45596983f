namespace Whale.Runners.TortoiseHare;

/// <summary>
/// The tortoise, which changes lanes. Its picture always blinks, at first faintly and then more and more strongly. Only a collision
/// interrupts the blinking.
/// </summary>
public sealed class TrTurtle : Component
{
    /// <summary>Seconds for which each blink makes the tortoise paler, and seconds until the next blink.</summary>
    const float BlinkSeconds = 0.1f;

    /// <summary>Seconds without blinking after a collision.</summary>
    const float PauseSeconds = 2;

    const float LowestOpacity = 0.5f;
    const float BlinksToLowestOpacity = 25;

    public Picture picture;
    public Button moveUpButton, moveDownButton;
    public TrGameManager game;

    /// <summary>Points at the tortoise until its first jump, so that the child doesn't confuse it with the hare.</summary>
    public Picture arrow;

    /// <summary>A pale tortoise that marks the free lane. The guide hand taps it for as long as the child needs help.</summary>
    public Picture freeLaneMarker;

    /// <summary>Index of the lane, counted from the bottom.</summary>
    public int currentLane { get; private set; }

    /// <summary>Vertical positions of the lanes.</summary>
    static IReadOnlyList<float> Lanes => TrScreenAdapter.AdaptedLanePositions;

    protected override void OnCreate()
    {
        moveUpButton.OnPress(() => Move(currentLane + 1));
        moveDownButton.OnPress(() => Move(currentLane - 1));
    }

    public void ResetTurtle()
    {
        currentLane = 1;
        Node.Position2D = new(0, Lanes[currentLane]);
        picture.StopTweens();
        picture.Node.LocalPosition2D = Vector2.Zero;
        Blink(pauseSeconds: 0);
        arrow.Node.Show();
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasPressedInWorld) MoveToFinger();
        var freeLane = game.obstacleSpawner.FreeLane ?? currentLane;
        freeLaneMarker.Node.Position2D = new(0, Lanes[freeLane]);
        var needsToMove = freeLane != currentLane;
        if (needsToMove) game.ShowGuideHand(freeLaneMarker);
        freeLaneMarker.Node.IsActive = needsToMove && game.IsGuided;
    }

    /// <summary>Moves the tortoise to the lane that the child has tapped.</summary>
    void MoveToFinger()
    {
        var fingerY = World.Pointer.PositionInWorld.Y;
        var nearestLane = Enumerable.Range(0, Lanes.Count).MinBy(lane => MathF.Abs(Lanes[lane] - fingerY));
        if (nearestLane != currentLane) Move(nearestLane);
    }

    /// <summary>Moves the tortoise to a lane, unless there is no such lane.</summary>
    void Move(int lane)
    {
        if (!game.IsPlaying || lane < 0 || lane >= Lanes.Count) return;
        currentLane = lane;
        arrow.Node.Hide();

        // The collider is in the new lane at once. Only the picture takes some time to get there.
        var oldPicturePosition = picture.Node.Position2D;
        Node.Position2D = new(0, Lanes[lane]);
        picture.StopTweens();
        picture.Node.Position2D = oldPicturePosition;
        picture.MoveToLocal(Vector2.Zero, 0.12f);
        Sound.Play(Sounds.Jump);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag == TrObstacle.NodeTag) game.OnTurtleHitObstacle();
    }

    /// <summary>Interrupts the blinking after a collision, and starts it again two seconds later.</summary>
    public void StartBlinking() => Blink(PauseSeconds);

    /// <summary>Starts to blink after a pause. The first blinks are faint.</summary>
    void Blink(float pauseSeconds)
    {
        StopCoroutines();
        Run(ContinuousBlinking(pauseSeconds));
    }

    IEnumerator<Wait> ContinuousBlinking(float pauseSeconds)
    {
        picture.Tint = Color.White;
        yield return Wait.Seconds(pauseSeconds);
        for (var blink = 1; ; blink++)
        {
            var opacity = float.Lerp(1, LowestOpacity, MathF.Min(1, blink / BlinksToLowestOpacity));
            picture.Tint = Color.White.WithAlpha(opacity);
            yield return Wait.Seconds(BlinkSeconds);
            picture.Tint = Color.White;
            yield return Wait.Seconds(BlinkSeconds);
        }
    }
}
