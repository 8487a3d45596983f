namespace Whale.Runners.StepJumper;

/// <summary>A penguin that jumps one or two steps, and lands on a floe or in the water.</summary>
public sealed class YbPlayer : Component
{
    public static readonly Vector2 startPosition = new(-6, 0);

    /// <summary>Vertical position of the water's surface. On a floe, the penguin is at 0.</summary>
    public const float WaterY = -0.9f;

    /// <summary>
    /// If the child taps at most this many seconds before the penguin lands, the next jump follows at once. An earlier tap is ignored,
    /// because it may be the second half of a double tap.
    /// </summary>
    const float EarlyTapSeconds = 0.15f;

    /// <summary>Height of the control point of the jump's Bézier curve. The penguin rises only half as high.</summary>
    public float jumpHeight = 2;

    /// <summary>Seconds that a jump takes, whatever its length.</summary>
    public float jumpTime = 0.5f;

    /// <summary>Child node with the penguin's picture. It tilts and changes its shape, while the penguin's own node only moves.</summary>
    public Node pictureNode;

    public YbGameManager game;
    public YbPlatformGenerator generator;

    /// <summary>Time at which the child last tapped while the penguin was moving.</summary>
    double earlyTapTime = double.NegativeInfinity;

    /// <summary>Length of the jump for which the child tapped at the <see cref="earlyTapTime"/>.</summary>
    int earlyTapSteps;

    /// <summary>Number of taps since the penguin took off, without the one that started the jump.</summary>
    int earlyTapCount;

    /// <summary>Whether the penguin jumps or has fallen into the water.</summary>
    public bool IsMoving { get; private set; }

    public void ResetPosition()
    {
        StopCoroutines();
        this.StopTweens();
        pictureNode.StopTweens();
        Node.Position2D = startPosition;
        pictureNode.LocalPosition2D = default;
        pictureNode.LocalAngle = 0;
        pictureNode.UniformScale = 1;
        IsMoving = false;
    }

    /// <summary>Makes the ice floe dip, and starts the penguin's breathing animation.</summary>
    public void StandOn(Node platform)
    {
        // The delay is longer than Squash, which changes the penguin's shape after a landing.
        pictureNode.ScaleTo(new Vector3(1.05f, 0.95f, 1), 0.8f).Ease(Ease.InOut).Delay(0.3f).PingPong().Repeat();
        Dip(platform.FindChild("Look")!);
        Dip(pictureNode);

        static void Dip(Node node) => node.MoveBy(new(0, -0.16f), 0.12f).PingPong();
    }

    public void Jump(int steps)
    {
        if (IsMoving)
        {
            earlyTapTime = Time.Now;
            earlyTapSteps = steps;
            earlyTapCount++;
            return;
        }
        var isForPreviousGap = game.IsTapLate && !IsFloeAfter(steps);
        if (isForPreviousGap) return;
        IsMoving = true;
        earlyTapCount = 0;
        // The penguin may still be breathing or dipping.
        pictureNode.StopTweens();
        pictureNode.LocalAngle = 0;
        pictureNode.MoveToLocal(default, 0.2f);
        Sound.Play(Sounds.Jump, volume: 0.7f);
        Run(Fly(steps));
    }

    IEnumerator<Wait> Fly(int steps)
    {
        var start = Node.Position2D;
        var distance = new Vector2(steps * generator.stepDistance, 0);
        Squash(new(0.85f, 1.2f, 1));
        pictureNode.TurnTo(-12 * steps, jumpTime / 2).PingPong();
        yield return this.Animate(from: 0, to: 1, jumpTime, MoveTo).Ease(Ease.Linear);

        if (generator.PlatformAt(Node.Position2D.X) is { } platform)
        {
            Land(platform);
            if (WasNextJumpTapped(steps))
            {
                // After a slow double tap, the second jump surprises the child. So the child may still tap for the gap that the penguin is
                // already jumping over.
                var mayBeDoubleTap = earlyTapCount == 1 && earlyTapSteps == steps;
                if (mayBeDoubleTap) game.ExpectLateTaps(Game.SlowestReaction);
                Jump(earlyTapSteps);
            }
        }
        else
        {
            yield return Wait.For(Fall());
        }

        void MoveTo(float progress)
        {
            var height = 2 * jumpHeight * progress * (1 - progress); // the Bézier curve, which starts and ends at 0
            Node.Position2D = start + distance * progress + new Vector2(0, height);
        }
    }

    void Land(Node platform)
    {
        IsMoving = false;
        Squash(new(1.2f, 0.8f, 1));
        Sound.Play(Sounds.Land, volume: 0.5f);
        StandOn(platform);
        if (platform.FindChild(generator.coinTemplate.Name) is { } coin) Take(coin);
        generator.EnsurePlatformsAhead(Node.Position2D.X);
    }

    /// <summary>Returns whether the child has tapped for the next jump just before the penguin landed.</summary>
    /// <param name="steps">Length of the jump that has just ended.</param>
    bool WasNextJumpTapped(int steps)
    {
        var isTooEarly = Time.Now - earlyTapTime > EarlyTapSeconds;
        if (isTooEarly) return false;

        // Impatient children tap the same button again and again. Such a tap must not lead into the water.
        var mayBeRepetition = earlyTapSteps == steps;
        return !mayBeRepetition || IsFloeAfter(earlyTapSteps);
    }

    /// <summary>Returns whether a jump of this length would end on a floe.</summary>
    bool IsFloeAfter(int steps)
    {
        var goalX = Node.Position2D.X + steps * generator.stepDistance;
        return generator.PlatformAt(goalX) != null;
    }

    void Take(Node coin)
    {
        game.AddScore(1);
        game.scoreText.PunchScale();
        coin.ShowFloatingText("+1");
        coin.ShowBurst(look: BurstLook.Sparkle);
        Sound.Play(Sounds.Coin);
        coin.Destroy();
    }

    /// <summary>
    /// Ends the run when the penguin reaches the water's surface, so that the close-up on the result page shows where it fell.
    /// </summary>
    IEnumerator<Wait> Fall()
    {
        var offsetToWater = WaterY - Node.Position2D.Y;
        yield return this.MoveBy(new(0, offsetToWater), 0.3f).Ease(Ease.In);
        Sound.Play(Sounds.Splash);
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Drops, Color.Hex("#E4F8FF"), width: 5).Order = 6;
        game.GameOver();
        pictureNode.TurnTo(-140, 1);
        yield return this.MoveBy(new(0, -1.5f), 1.1f);
    }

    /// <summary>Changes the penguin's shape for a moment.</summary>
    void Squash(Vector3 scale)
    {
        pictureNode.LocalScale = scale;
        pictureNode.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }
}
