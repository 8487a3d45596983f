namespace Whale.Jumps.SlashDots;

/// <summary>
/// A kitten runs around a melon, and a ring of fruits turns around both. While the child holds, the kitten is out at the ring and
/// slashes what it meets there. All fruits slashed is a win, and one thorn touched ends the try.
/// </summary>
public sealed class GameManager : Component
{
    const float LapSeconds = 5;

    /// <summary>Above the middle, where the kitten runs.</summary>
    const float floorPosition = 4.19f;

    const float positionTouchBorder = Level.Radius;

    /// <summary>Half the height that is seen, and what is seen of it when the kitten has fallen.</summary>
    const float cameraSize = 11.6f, CloseUp = 5;

    /// <summary>Seconds of a whole jump.</summary>
    const float waitTime = 0.15f;

    public CanvasManager canvasManager;
    public InputTouch input;
    public Camera camera;
    public SoundSource music;
    public GuyAnim guyAnim;

    /// <summary>They jump for joy.</summary>
    public Figure[] friends = [];

    /// <summary>Turns around the middle and carries the player, which carries the kitten.</summary>
    public Node rotatePlayer, player;

    /// <summary>The ring.</summary>
    public Node obstaclesParent;

    /// <summary>Grows over all that is seen after a failure.</summary>
    public Node spriteDotGameOverZoom;

    Level level = new(1);
    Tween? jumpTweener;

    /// <summary>In which the kitten runs: 1 is counter-clockwise.</summary>
    int direction;

    /// <summary>Fruits since the kitten left the melon.</summary>
    int combo;

    /// <summary>Whether the level is won or lost, or none has begun.</summary>
    public bool isGameOver { get; private set; } = true;

    Util Progress => new(Settings);

    protected override void OnStart()
    {
        input.onTouchDown.Add(DoJump);
        input.onTouchUp.Add(DoWalk);
        Progress.CountGameOver = 0;
        Clear();
    }

    public void CreateGame(int number)
    {
        Clear();
        (level, isGameOver) = (new Level(number), false);
        guyAnim.DoWalk();
        guyAnim.MakeItBlink();
        SequenceDOTLogic();
        CreateDotOnCircle();
        obstaclesParent.Zoom = 0.001f;
        obstaclesParent.ScaleTo(1, 1).Delay(0.3f).Ease(Ease.InBack).Then(() => After(1, StopBlink));
    }

    /// <summary>The kitten stands at the top, and nothing is around it.</summary>
    public void Clear()
    {
        CancelAll();
        StopRoutines();
        foreach (var node in (ReadOnlySpan<Node>)[obstaclesParent, rotatePlayer, player, camera.Node, spriteDotGameOverZoom]) node.StopTweens();
        foreach (var dot in obstaclesParent.Children) dot.Destroy();
        spriteDotGameOverZoom.ScaleTo(0, 0.5f);
        (isGameOver, direction, music.Pitch) = (true, 1, 1);
        (rotatePlayer.Angle, player.Angle, player.LocalPosition2D) = (0, 0, new(0, floorPosition));
        (camera.HalfHeight, camera.Node.Position2D) = (cameraSize, default);
        guyAnim.StopAll();
        guyAnim.StopBlink();
    }

    void CreateDotOnCircle()
    {
        var places = level.Places();
        Random.Shuffle(places);
        var deadly = level.DeadlyDots(places.Length, Progress.CountGameOver);
        foreach (var (i, place) in places.Index())
        {
            var dot = obstaclesParent.AddChild("Dot").At(place.X, place.Y);
            dot.Add(new DotManager
            {
                Game = this,
                Fruit = Props.Fruits[level.levelNumber % Props.Fruits.Length],
                isBlack = i < deadly,
                Gap = places.Where(other => other != place).Select(other => Vector2.Distance(other, place)).DefaultIfEmpty(float.MaxValue).Min(),
            });
        }
    }

    // ---- What turns ----

    /// <summary>The kitten runs a lap in one direction, and the next one in the other.</summary>
    void SequenceDOTLogic()
    {
        direction = -direction;
        player.ScaleTo(new Vector3(-direction, 1, 1), 0.2f);
        rotatePlayer.TurnBy(360 * direction, LapSeconds).Ease(Ease.Linear).Then(SequenceDOTLogic);
    }

    void SequenceLogic()
    {
        var side = level.levelNumber % 2 == 0 ? 1 : -1;
        obstaclesParent.TurnTo(side * Random.Range(360, 520), level.rotateDelay).Ease(level.rotateEaseType).Then(SequenceLogic);
    }

    void StopBlink()
    {
        guyAnim.StopBlink();
        SequenceLogic();
    }

    // ---- Out and back ----

    void DoJump()
    {
        if (isGameOver) return;
        combo = 0;
        guyAnim.DoJump();
        MoveTo(positionTouchBorder);
        Sound.Play(Sounds.Jump);
    }

    void DoWalk()
    {
        if (!isGameOver) MoveTo(floorPosition).Then(guyAnim.DoWalk);
    }

    Tween MoveTo(float height)
    {
        jumpTweener?.Stop();
        var share = MathF.Abs(height - player.LocalPosition2D.Y) / (positionTouchBorder - floorPosition);
        return jumpTweener = player.MoveTo(new(0, height), share * waitTime);
    }

    // ---- What the sword meets ----

    public void GameOverLogic(DotManager dot)
    {
        if (isGameOver) return;
        if (dot.isBlack)
        {
            GameOver(dot);
            return;
        }
        guyAnim.PlaySlash();
        dot.Slash();
        Sound.Play(Sounds.Combo(++combo));
        if (obstaclesParent.GetAll<DotManager>().TrueForAll(left => left.isBlack)) Succeed();
    }

    void Succeed()
    {
        DoWalk();
        isGameOver = true;
        Progress.CountGameOver = 0;
        Sound.Play(Sounds.Win);
        guyAnim.Say("太棒了！");
        guyAnim.MakeItBlink();
        foreach (var friend in friends) friend.MoveBy(new(0, 1.5f), 0.2f).Delay(Random.Range(0f, 0.2f)).Swing().Repeat(2);
        rotatePlayer.StopTweens();
        rotatePlayer.TurnTo(rotatePlayer.Angle < 180 ? 0 : 360, 0.9f);
        obstaclesParent.ScaleTo(0, 1).Ease(Ease.InBack).Then(canvasManager.PlayNextLevel);
    }

    void GameOver(DotManager thorn)
    {
        isGameOver = true;
        Progress.CountGameOver++;
        Sound.Play(Sounds.Lose);
        thorn.Pop(1.5f);
        foreach (var node in (ReadOnlySpan<Node>)[obstaclesParent, rotatePlayer, player]) node.StopTweens();
        guyAnim.StopAll();
        music.Animate(1, 0.1f, 1, pitch => music.Pitch = pitch).Swing();
        Run(Fall());
    }

    /// <summary>The camera looks at the kitten, which falls on its head and kicks.</summary>
    IEnumerator<Wait> Fall()
    {
        yield return camera.Shake(1, 0.3f);
        camera.Animate(cameraSize, CloseUp, 0.3f, size => camera.HalfHeight = size);
        yield return camera.MoveTo(player.Position2D, 0.3f);
        player.TurnTo(180, 0.3f);
        player.MoveTo(new(0, floorPosition), 0.3f);
        yield return camera.MoveTo(Vector2.Normalize(player.Position2D) * floorPosition, 0.3f);
        guyAnim.DoWalk();
        yield return Wait.Seconds(0.8f);
        guyAnim.StopAll();
        yield return spriteDotGameOverZoom.ScaleTo(10, 1).Ease(Ease.In);
        canvasManager.ReplayCurrentLevel();
    }
}
