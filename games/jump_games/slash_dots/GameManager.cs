namespace Whale.Jumps.SlashDots;

/// <summary>Runs the rounds, in which the kitten slashes fruits and avoids thorns.</summary>
public sealed class GameManager : Game
{
    const string LEVEL_UNLOCKED = "LEVEL", LAST_LEVEL_PLAYED = "LEVEL_PLAYED";

    const float LapSeconds = 5;

    /// <summary>The guide hand appears only if the fruit is less than this many degrees ahead of the kitten.</summary>
    const float MaxAhead = 200;

    /// <summary>
    /// The guide hand appears only while the kitten is more than this many degrees from the fruit, so that the child has time to react.
    /// </summary>
    const float MinAhead = 90;

    /// <summary>The guide hand taps, and slow motion begins, when the kitten is this many degrees from the fruit.</summary>
    const float TapAhead = 23;

    /// <summary>Slow motion ends when the kitten is this many degrees from the fruit.</summary>
    const float TooLate = 9;

    /// <summary>Time scale of the slow motion that gives the child time to tap.</summary>
    const float Patience = 0.08f;

    /// <summary>Radius of the circle on which the kitten runs around the melon.</summary>
    const float floorPosition = 4.19f;

    const float positionTouchBorder = Level.Radius;

    /// <summary>Half the height of the camera's view during a round.</summary>
    const float cameraSize = 11.6f;

    /// <summary>Half the height of the camera's view in the close-up after a failure.</summary>
    const float CloseUp = 5;

    /// <summary>Duration of the kitten's jump from the melon to the ring, in seconds.</summary>
    const float waitTime = 0.15f;

    /// <summary>After a jump that hits nothing, the kitten rests for this many seconds. This discourages tapping without looking.</summary>
    const float RestSeconds = 2;

    /// <summary>Seconds from a win to the next level, and from a failure to the next try.</summary>
    const float SuccessSeconds = 1.2f, FallSeconds = 2.8f;

    public InputTouch input;
    public Camera camera;
    public SoundSource music;
    public GuyAnim guyAnim;
    public Button buttonNextLevel, buttonLastLevel;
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

    bool isOut, isShown;

    /// <summary>Whether the finger was released in the current jump, so that the kitten returns to the melon.</summary>
    bool isReturning;

    /// <summary>Number of failures in a row on this level.</summary>
    int failures;

    /// <summary>Whether this is the first level, in which the guide hand shows what to do.</summary>
    public bool IsFirstLevel => level.levelNumber == 1;

    int LevelUnlocked => LevelOf(LEVEL_UNLOCKED);

    /// <summary>The current level. Setting it also unlocks that level.</summary>
    int LastLevelPlayed
    {
        get => LevelOf(LAST_LEVEL_PLAYED);
        set
        {
            Settings.Set(LAST_LEVEL_PLAYED, value = Math.Clamp(value, 1, Level.maxLevel));
            Settings.SetIfHigher(LEVEL_UNLOCKED, value);
            Settings.Save();
        }
    }

    int LevelOf(string key) => Math.Clamp(Settings.GetInt(key, 1), 1, Level.maxLevel);

    protected override void OnCreate()
    {
        input.onTouchDown.Add(DoJump);
        input.onTouchUp.Add(DoWalk);
        buttonLastLevel.OnClick(() => ChangeLevel(-1));
        buttonNextLevel.OnClick(() => ChangeLevel(1));
    }

    void ChangeLevel(int step)
    {
        failures = 0;
        LastLevelPlayed += step;
        Play();
    }

    /// <summary>Puts the kitten at the top of the melon, and removes all fruits and thorns.</summary>
    protected override void ResetRound()
    {
        foreach (var node in (ReadOnlySpan<Node>)[obstaclesParent, rotatePlayer, player, camera.Node, spriteDotGameOverZoom]) node.StopTweens();
        foreach (var dot in obstaclesParent.Children) dot.Destroy();
        spriteDotGameOverZoom.ScaleTo(0, 0.5f);
        (direction, music.Pitch) = (1, 1);
        (isOut, isShown, Time.Scale) = (false, false, 1);
        isReturning = false;
        (rotatePlayer.LocalAngle, player.LocalAngle, player.LocalPosition2D) = (0, 0, new(0, floorPosition));
        camera.HalfHeight = cameraSize;
        camera.Node.Position2D = default;
        guyAnim.StopAll();
        guyAnim.StopBlink();
    }

    protected override void Begin()
    {
        level = new(LastLevelPlayed);
        levelText.Text = $"Level {level.levelNumber} / {Level.maxLevel}";
        levelText.PunchScale();
        (buttonLastLevel.IsInteractable, buttonNextLevel.IsInteractable) = (level.levelNumber > 1, level.levelNumber < LevelUnlocked);
        guyAnim.DoWalk();
        guyAnim.MakeItBlink();
        SequenceDOTLogic();
        CreateDotOnCircle();
        obstaclesParent.UniformScale = 0.001f;
        obstaclesParent.ScaleTo(1, 1).Delay(0.3f).Ease(Ease.InBack).Then(() => After(1, StopBlink));
    }

    void CreateDotOnCircle()
    {
        var fruit = Random.Pick(Props.Fruits);
        foreach (var dot in level.Dots(Random, failures))
            obstaclesParent.AddChild("Dot").At(dot.Position.X, dot.Position.Y).Add(new DotManager { Game = this, Fruit = fruit, Dot = dot });
    }

    /// <summary>Lets the kitten run around the melon. It changes its direction after each lap.</summary>
    void SequenceDOTLogic()
    {
        direction = -direction;
        player.ScaleTo(new Vector3(-direction, 1, 1), 0.2f);
        rotatePlayer.TurnBy(360 * direction, LapSeconds).Ease(Ease.Linear).Then(SequenceDOTLogic);
    }

    void SequenceLogic()
    {
        var side = level.levelNumber % 2 == 0 ? 1 : -1;
        obstaclesParent.TurnBy(side * Random.Range(360, 520) - obstaclesParent.LocalAngle, level.rotateDelay).Ease(level.rotateEaseType).Then(SequenceLogic);
    }

    void StopBlink()
    {
        guyAnim.StopBlink();
        SequenceLogic();
    }

    protected override void OnUpdate()
    {
        if (!IsFirstLevel || !guyAnim.IsSharp || obstaclesParent.GetInChildren<DotManager>() is not { } fruit) return;
        var ahead = Angles.Wrap(direction * (fruit.Node.LocalAngle + obstaclesParent.LocalAngle - rotatePlayer.LocalAngle));
        var untilTurn = Angles.Wrap(-direction * rotatePlayer.LocalAngle);
        isShown = ahead < MathF.Min(MaxAhead, untilTurn) && (isShown || !isOut && ahead > MinAhead) && ShowGuideHand(melon, isTimeToPress: ahead < TapAhead);
        Time.Scale = isShown && !isOut && ahead is < TapAhead and > TooLate ? Patience : 1;
    }

    void DoJump()
    {
        if (!IsPlaying || isOut || IsCoolingDown) return;
        (isOut, combo) = (true, 0);
        isReturning = false;
        guyAnim.DoJump();
        MoveTo(positionTouchBorder);
        Sound.Play(Sounds.Jump);
    }

    /// <summary>Lets the kitten return to the melon. If it is still jumping out to the ring, it finishes that jump first.</summary>
    void DoWalk()
    {
        if (!IsPlaying || !isOut || isReturning) return;
        isReturning = true;
        MoveTo(positionTouchBorder).Then(() => MoveTo(floorPosition).Then(Land));
    }

    void Land()
    {
        isOut = false;
        guyAnim.DoWalk();
        if (!IsPlaying || combo > 0 || !guyAnim.IsSharp) return;
        guyAnim.MarkWrong();
        CoolDown(RestSeconds, guyAnim);
    }

    Tween MoveTo(float height)
    {
        jumpTweener?.Stop();
        var fraction = MathF.Abs(height - player.LocalPosition2D.Y) / (positionTouchBorder - floorPosition);
        return jumpTweener = player.MoveToLocal(new(0, height), fraction * waitTime);
    }

    // ---- Collisions ----

    public void GameOverLogic(DotManager dot)
    {
        if (!IsPlaying) return;
        if (dot.isBlack)
        {
            GameOver(dot);
            return;
        }
        guyAnim.PlaySlash();
        dot.Slash();
        Sound.Play(Sounds.Combo(++combo));
        if (obstaclesParent.GetAllInChildren<DotManager>().TrueForAll(left => left.isBlack)) Succeed();
    }

    void Succeed()
    {
        DoWalk();
        End(Play, SuccessSeconds);
        failures = 0;
        LastLevelPlayed++;
        Sound.Play(Sounds.Win);
        guyAnim.ShowFloatingText("太棒了！");
        guyAnim.MakeItBlink();
        foreach (var friend in friends) friend.MoveBy(new(0, 1.5f), 0.2f).Delay(Random.Range(0f, 0.2f)).PingPong().Repeat(2);
        rotatePlayer.StopTweens();
        rotatePlayer.TurnTo(0, 0.9f);
        obstaclesParent.ScaleTo(0, 1).Ease(Ease.InBack);
    }

    void GameOver(DotManager thorn)
    {
        End(Play, FallSeconds);
        failures++;
        thorn.MarkWrong(Sounds.Lose);
        thorn.PunchScale(1.5f);
        foreach (var node in (ReadOnlySpan<Node>)[obstaclesParent, rotatePlayer, player]) node.StopTweens();
        guyAnim.StopAll();
        music.Animate(1, 0.1f, 1, pitch => music.Pitch = pitch).PingPong();
        Run(Fall());
    }

    /// <summary>Moves the camera close to the kitten, which falls on its head and kicks its legs.</summary>
    IEnumerator<Wait> Fall()
    {
        player.TurnTo(180, 0.3f);
        player.MoveToLocal(new(0, floorPosition), 0.3f);
        camera.Animate(cameraSize, CloseUp, 0.8f, size => camera.HalfHeight = size);
        yield return camera.MoveToLocal(Vector2.Normalize(player.Position2D) * floorPosition, 0.8f);
        guyAnim.DoWalk();
        yield return Wait.Seconds(0.8f);
        guyAnim.StopAll();
        spriteDotGameOverZoom.ScaleTo(10, 1).Ease(Ease.In);
    }
}
