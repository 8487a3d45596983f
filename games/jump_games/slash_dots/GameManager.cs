namespace Whale.Jumps.SlashDots;

/// <summary>Runs the rounds, in which the kitten slashes fruits and avoids thorns.</summary>
public sealed class GameManager : Game
{
    /// <summary>Settings key of the highest level that the child may play.</summary>
    const string LEVEL_UNLOCKED = "LEVEL";

    const string LAST_LEVEL_PLAYED = "LEVEL_PLAYED";

    /// <summary>Radius of the circle on which the kitten runs around the melon.</summary>
    const float floorPosition = 4.19f;

    /// <summary>Distance from the middle of the melon to the kitten at the end of its jump.</summary>
    const float positionTouchBorder = Level.RingRadius;

    /// <summary>Seconds from a win to the next level.</summary>
    const float SuccessSeconds = 1.2f;

    /// <summary>Seconds from a failure to the next try.</summary>
    const float FailureSeconds = 1;

    /// <summary>Once the whole ring is visible, the kitten still blinks for this many seconds and can't touch anything.</summary>
    const float BlinkSeconds = 0.5f;

    /// <summary>Half the height of the camera's view in the close-up after a failure.</summary>
    const float CloseUpSize = 5;

    // ---- The guide hand of the first level ----

    /// <summary>The hand appears only if the fruit is less than this far ahead of the kitten, in degrees.</summary>
    const float MaxGuideAngle = 200;

    /// <summary>The hand appears only if the kitten takes more than this many seconds to the fruit, so that the child can react.</summary>
    const float MinGuideSeconds = 1.25f;

    /// <summary>The hand taps, and slow motion begins, this many seconds before the kitten reaches the fruit.</summary>
    const float TapSeconds = 0.32f;

    /// <summary>Slow motion ends this many seconds before the kitten reaches the fruit, because a tap would come too late.</summary>
    const float MinTapSeconds = 0.125f;

    /// <summary>Time scale of the slow motion that gives the child time to tap.</summary>
    const float SlowMotion = 0.08f;

    /// <summary>Seconds that the kitten takes for one lap around the melon.</summary>
    public float lapSeconds = 5;

    /// <summary>Duration of the kitten's jump from the melon to the ring, in seconds.</summary>
    public float waitTime = 0.15f;

    /// <summary>Half the height of the camera's view during a round. The ring fits into the view only if this is at least 11.3.</summary>
    public float cameraSize = 11.6f;

    public InputTouch input;
    public Camera camera;
    public SoundSource music;
    public GuyAnim guyAnim;
    public Button buttonNextLevel;

    /// <summary>Leads to the previous level, not to the final one.</summary>
    public Button buttonLastLevel;

    public Label levelText;

    /// <summary>Animals that jump for joy after a win.</summary>
    public Figure[] friends = [];

    /// <summary>Pivot in the middle of the melon. When it rotates, the kitten runs around the melon.</summary>
    public Node rotatePlayer;

    /// <summary>Parent node of the kitten. The game moves this node to make the kitten jump.</summary>
    public Node player;

    /// <summary>The ring with its fruits and thorns.</summary>
    public Node obstaclesParent;

    /// <summary>The melon. In the first level, the guide hand taps it.</summary>
    public Node melon;

    /// <summary>A curtain that grows after a failure, until it covers the screen.</summary>
    public Node spriteDotGameOverZoom;

    Level level = new(1);
    Tween? jumpTweener;

    /// <summary>Direction in which the kitten runs: 1 is counter-clockwise, and -1 clockwise.</summary>
    int direction;

    /// <summary>Number of fruits that the kitten has slashed in its current jump.</summary>
    int combo;

    /// <summary>Whether the kitten has left the melon.</summary>
    bool isJumping;

    /// <summary>Whether the finger was released in the current jump, so that the kitten returns to the melon.</summary>
    bool isReturning;

    bool isHandVisible;

    /// <summary>Number of failures in a row on this level.</summary>
    int failures;

    /// <summary>Whether this is the first level, in which the guide hand shows what to do.</summary>
    public bool IsFirstLevel => level.levelNumber == 1;

    int LevelUnlocked => SavedLevel(LEVEL_UNLOCKED);

    /// <summary>Number of the current level. Setting it also unlocks that level.</summary>
    int CurrentLevelNumber
    {
        get => SavedLevel(LAST_LEVEL_PLAYED);
        set
        {
            var validLevel = Math.Clamp(value, 1, Level.maxLevel);
            Settings.Set(LAST_LEVEL_PLAYED, validLevel);
            Settings.SetIfHigher(LEVEL_UNLOCKED, validLevel);
            Settings.Save();
        }
    }

    int SavedLevel(string key) => Math.Clamp(Settings.GetInt(key, 1), 1, Level.maxLevel);

    protected override void OnCreate()
    {
        // The kitten jumps out to the ring, and returns to the melon when the finger is lifted.
        input.onTouchDown.Add(DoJump);
        input.onTouchUp.Add(DoWalk);
        buttonLastLevel.OnClick(() => SwitchLevel(CurrentLevelNumber - 1));
        buttonNextLevel.OnClick(() => SwitchLevel(CurrentLevelNumber + 1));
    }

    protected override void SwitchLevel(int level)
    {
        failures = 0;
        CurrentLevelNumber = level;
        Play();
    }

    // ---- The start of a round ----

    /// <summary>Puts the kitten at the top of the melon, and removes all fruits and thorns.</summary>
    protected override void ResetRound()
    {
        ReadOnlySpan<Node> movingNodes = [obstaclesParent, rotatePlayer, player, camera.Node, spriteDotGameOverZoom];
        foreach (var node in movingNodes) node.StopTweens();
        foreach (var dot in obstaclesParent.Children) dot.Destroy();
        // The view is about to get larger. The curtain grows with it, so that it still covers the screen when it starts to open.
        spriteDotGameOverZoom.UniformScale *= cameraSize / camera.HalfHeight;
        spriteDotGameOverZoom.ScaleTo(0, 0.5f);

        // Each lap reverses the direction before it begins. So the first lap will be clockwise.
        direction = 1;
        isJumping = false;
        isReturning = false;
        isHandVisible = false;
        music.StopTweens(); // The child may have left the round while the music ran backwards.
        music.Pitch = 1;
        // The round may have ended in slow motion.
        Time.Scale = 1;

        rotatePlayer.LocalAngle = 0;
        player.LocalAngle = 0;
        player.LocalPosition2D = new(0, floorPosition);
        camera.HalfHeight = cameraSize;
        camera.Node.Position2D = default;
        guyAnim.StopAll();
        guyAnim.IsSad = false;
        guyAnim.StopBlink();
    }

    protected override void Begin()
    {
        level = new(CurrentLevelNumber);
        levelText.Text = $"Level {level.levelNumber} / {Level.maxLevel}";
        levelText.PunchScale();
        buttonLastLevel.IsInteractable = level.levelNumber > 1;
        buttonNextLevel.IsInteractable = level.levelNumber < LevelUnlocked;

        // The kitten blinks, and can't touch anything, until the child has seen the whole ring.
        guyAnim.DoWalk();
        guyAnim.MakeItBlink();
        SequenceDOTLogic();
        CreateDotOnCircle();
        var isRetry = failures > 0;
        if (isRetry) ShowRingAtOnce();
        else GrowRing();
    }

    /// <summary>The ring appears behind the opening curtain, so that a failure costs little time.</summary>
    void ShowRingAtOnce()
    {
        obstaclesParent.UniformScale = 1;
        After(BlinkSeconds, StopBlink);
    }

    void GrowRing()
    {
        obstaclesParent.UniformScale = 0.001f;
        obstaclesParent.ScaleTo(1, seconds: 1).Delay(0.3f).Ease(Ease.InBack).Then(() => After(BlinkSeconds, StopBlink));
    }

    /// <summary>Lets the kitten run around the melon. It changes its direction after each lap.</summary>
    void SequenceDOTLogic()
    {
        direction = -direction;
        // In its picture, the kitten looks to the right, which is clockwise at the top of the melon.
        player.ScaleTo(new Vector3(-direction, 1, 1), 0.2f);
        rotatePlayer.TurnBy(360 * direction, lapSeconds).Ease(Ease.Linear).Then(SequenceDOTLogic);
    }

    void CreateDotOnCircle()
    {
        var fruit = Random.Pick(Props.Fruits);
        foreach (var dot in level.Dots(Random, failures))
        {
            var node = obstaclesParent.AddChild("Dot").At(dot.Position.X, dot.Position.Y);
            node.Add(new DotManager { Game = this, Fruit = fruit, Dot = dot });
        }
    }

    /// <summary>Lets the kitten touch fruits and thorns from now on, and starts to rotate the ring.</summary>
    void StopBlink()
    {
        guyAnim.StopBlink();
        SequenceLogic();
    }

    /// <summary>Rotates the ring again and again, each time to another random angle.</summary>
    void SequenceLogic()
    {
        var ringDirection = level.levelNumber % 2 == 0 ? 1 : -1;
        var targetAngle = ringDirection * Random.Range(360, 520);
        // LocalAngle is between 0 and 360, and the target is above 360 or below -360. So the rotation has the sign of ringDirection.
        var rotation = targetAngle - obstaclesParent.LocalAngle;
        obstaclesParent.TurnBy(rotation, level.rotateDelay)
            .Ease(level.rotateEaseType)
            .Then(SequenceLogic);
    }

    // ---- The guide hand ----

    protected override void OnUpdate()
    {
        if (!IsFirstLevel || !guyAnim.CanSlash) return;
        // The first level has a single fruit.
        if (obstaclesParent.GetInChildren<DotManager>() is not { } fruit) return;

        // The angle is 0 at the top of the melon, where each lap begins and ends. A fruit is rotated by its angle in the ring.
        const float endOfLap = 0;
        var fruitAngle = fruit.Node.LocalAngle + obstaclesParent.LocalAngle;
        var angleToFruit = AngleFromKittenTo(fruitAngle);
        var angleToEndOfLap = AngleFromKittenTo(endOfLap);
        var secondsToFruit = angleToFruit / 360 * lapSeconds;

        // At the end of its lap, the kitten turns around and runs away from the fruit.
        var isComingCloser = angleToFruit < MaxGuideAngle && angleToFruit < angleToEndOfLap;
        var hasTimeToReact = !isJumping && secondsToFruit > MinGuideSeconds;
        var needsHand = isComingCloser && (isHandVisible || hasTimeToReact);
        var gesture = secondsToFruit < TapSeconds ? HandGesture.Hold : HandGesture.Wait;
        if (needsHand) ShowGuideHand(melon, gesture);
        isHandVisible = needsHand && IsGuided;

        var waitsForTap = isHandVisible && !isJumping && secondsToFruit is < TapSeconds and > MinTapSeconds;
        Time.Scale = waitsForTap ? SlowMotion : 1;
    }

    /// <summary>Returns how far the kitten has to run to an angle: from 0 to 360 degrees, in its current direction.</summary>
    float AngleFromKittenTo(float angle) => Angles.Wrap(direction * (angle - rotatePlayer.LocalAngle));

    // ---- Jumping ----

    void DoJump()
    {
        if (!IsPlaying || isJumping) return;
        isJumping = true;
        isReturning = false;
        combo = 0;
        guyAnim.DoJump();
        MoveTo(positionTouchBorder);
        Sound.Play(Sounds.Jump);
    }

    /// <summary>Lets the kitten jump back to the melon, where it walks on.</summary>
    void DoWalk()
    {
        if (!IsPlaying || !isJumping || isReturning) return;
        isReturning = true;
        // First finishes the jump out to the ring. This takes no time if the kitten is already there.
        MoveTo(positionTouchBorder).Then(JumpBack);
    }

    void JumpBack() => MoveTo(floorPosition).Then(Land);

    void Land()
    {
        isJumping = false;
        guyAnim.DoWalk();
    }

    /// <summary>Moves the kitten to this distance from the middle of the melon.</summary>
    Tween MoveTo(float height)
    {
        jumpTweener?.Stop();
        var distance = MathF.Abs(height - player.LocalPosition2D.Y);
        var jumpFraction = distance / (positionTouchBorder - floorPosition);
        jumpTweener = player.MoveToLocal(new(0, height), jumpFraction * waitTime);
        return jumpTweener;
    }

    // ---- Collisions ----

    /// <summary>Handles each touch: a fruit is slashed, and the last one wins the level. Only a thorn ends the game.</summary>
    public void GameOverLogic(DotManager dot)
    {
        if (!IsPlaying) return;
        var isThorn = dot.isBlack;
        if (isThorn)
        {
            GameOver(dot);
            return;
        }

        guyAnim.PlaySlash();
        dot.Slash();
        combo++;
        Sound.Play(Sounds.Combo(combo));
        var hasOnlyThornsLeft = obstaclesParent.GetAllInChildren<DotManager>().TrueForAll(other => other.isBlack);
        if (hasOnlyThornsLeft) Succeed();
    }

    void Succeed()
    {
        // Sends the kitten back to the melon, even if the finger still presses. This works only before the round ends.
        DoWalk();
        End(Play, SuccessSeconds);
        failures = 0;
        CurrentLevelNumber++;
        Sound.Play(Sounds.Win);
        guyAnim.ShowFloatingText("太棒了！");
        guyAnim.MakeItBlink();
        foreach (var friend in friends)
        {
            var delay = Random.Range(0f, 0.2f);
            friend.MoveBy(new(0, 1.5f), 0.2f).Delay(delay).PingPong().Repeat(2);
        }
        rotatePlayer.StopTweens();
        rotatePlayer.TurnTo(0, 0.9f);
        obstaclesParent.ScaleTo(0, seconds: 1).Ease(Ease.InBack);
    }

    void GameOver(DotManager thorn)
    {
        End(Play, FailureSeconds);
        failures++;
        thorn.MarkWrong(Sounds.Lose);
        thorn.PunchScale(1.5f);
        ShakeScreen();
        obstaclesParent.StopTweens();
        rotatePlayer.StopTweens();
        player.StopTweens();
        guyAnim.StopAll();
        guyAnim.IsSad = true;
        // Plays the music ever more slowly, then backwards, and back to normal.
        music.Animate(from: 1, to: -1, FailureSeconds / 2, pitch => music.Pitch = pitch).PingPong();
        Run(Fall());
    }

    /// <summary>Moves the camera close to the kitten, which falls on its head and kicks its legs.</summary>
    IEnumerator<Wait> Fall()
    {
        const float fallSeconds = FailureSeconds / 2;
        player.TurnTo(180, fallSeconds);
        player.MoveToLocal(new(0, floorPosition), fallSeconds);
        camera.Animate(from: cameraSize, to: CloseUpSize, fallSeconds, size => camera.HalfHeight = size);
        var kittenOnMelon = Vector2.Normalize(player.Position2D) * floorPosition;
        yield return camera.MoveToLocal(kittenOnMelon, fallSeconds);

        guyAnim.DoWalk(); // kicks its legs in the air
        spriteDotGameOverZoom.ScaleTo(10, FailureSeconds - fallSeconds).Ease(Ease.In); // closes the curtain
    }
}
