namespace Whale.Vision.WhaleClimb;

/// <summary>Lets the whale climb with halves that part as far as was measured, until it touches a floor.</summary>
public sealed class jhcccGameManager : Game
{
    /// <summary>A hundred points are a unit of the world, and the game asks for half of what the child can do.</summary>
    const float UnitsPerPoint = 0.5f / 100;

    /// <summary>The heights at which a floor comes into sight, and at which it is time to swim to its gap.</summary>
    const float InSight = 5, Late = 2.6f;

    public jhcccWhale whale;
    public jhcccObstacleSpawner spawner;
    public jhcccBackgroundScroller background;
    public Button left, right;
    public Node resultPanel;
    public Label resultText;

    float gatherValue, separateValue;

    /// <summary>Whether the hand has shown a way, and whether the child has found one without it.</summary>
    bool wasShown, canSteer;

    public int CurrentFloor { get; private set; }

    /// <param name="gather">How far the halves may part when the eyes turn inwards, in millimetres each.</param>
    /// <param name="separate">The same when the eyes part.</param>
    public void StartGame(float gather, float separate)
    {
        (gatherValue, separateValue) = (gather, separate);
        Play();
    }

    /// <summary>
    /// A hand taps the button that leads to a gap, until the whale is below it. From the second time on it lets the child try first, and
    /// who finds the way alone needs it no more.
    /// </summary>
    public void ShowWayTo(jhcccObstacle floor)
    {
        if (!canSteer) Run(Show());

        IEnumerator<Wait> Show()
        {
            if (wasShown)
            {
                yield return Wait.While(() => floor.Node.Position.Y > InSight);
                if (whale.IsBelow(floor.gap)) yield break;
                yield return Wait.While(() => floor.Node.Position.Y > Late && !whale.IsBelow(floor.gap));
                canSteer |= whale.IsBelow(floor.gap);
            }
            if (canSteer) yield break;
            wasShown = true;
            var hand = PointAt(floor.gap < whale.Node.Position.X ? left : right);
            yield return Wait.While(() => !whale.IsBelow(floor.gap));
            hand.Destroy();
        }
    }

    public void IncreaseFloor()
    {
        CurrentFloor++;
        Log.Info($"通过第 {CurrentFloor} 层");
        Sound.Play(Sounds.Combo(CurrentFloor));
    }

    public void GameOver()
    {
        if (!Lose(resultPanel, who: whale, sight: new(760, 460))) return;
        ShowButtons(false); // They may lie over what is to be seen.
        Log.Info("游戏失败!");
        spawner.StopSpawning();
        background.StopScrolling();
        resultText.SetText($"游戏结束!\n到达层数: {CurrentFloor}F");
    }

    protected override void Prepare()
    {
        Sound.StopMusic();
        spawner.ClearAllObstacles();
        background.StopScrolling();
        whale.ResetWhale();
        whale.Node.Hide();
        CurrentFloor = 0;
    }

    protected override void Begin()
    {
        var (gather, separate) = (Ruler.Points(gatherValue) * UnitsPerPoint, Ruler.Points(separateValue) * UnitsPerPoint);
        Log.Info($"游戏开始! 集合值: {gather}, 散开值: {separate}");
        Sound.PlayMusic(Tunes.CalmSea);
        whale.Node.Show();
        ShowButtons(true);
        whale.StartChildMovement(gather, separate);
        spawner.StartSpawning();
        background.StartScrolling();
    }

    void ShowButtons(bool areShown) => left.Node.IsActive = right.Node.IsActive = areShown;
}
