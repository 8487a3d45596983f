namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>
/// Runs the rounds until the time is up. Each round shows a pile of objects. The child has to find one to three objects of the same kind in
/// it.
/// </summary>
public sealed class HOGGameController : Game
{
    const float gapChange = 0.05f, timeLeft = 30, timeChange = 5, timeLoss = 1, hintTime = 5, nextRoundDelay = 4;
    const int MaxHidden = 3, timeBonusChange = 100;

    /// <summary>Distance within which a tap hits an object, as a fraction of the distance between neighbouring objects.</summary>
    const float objectClickRadius = 0.8f;

    /// <summary>Seconds for which the child sees the missed objects before the result page covers them.</summary>
    const float LookBack = 2;

    static readonly string[] victoryMessage = ["太棒了！", "眼力真好！", "都找到了！", "真厉害！"];

    /// <summary>Area in which the objects lie: the whole screen except its top.</summary>
    static Rect Area => new(new(0.2f - HalfWidth, -4.9f), new(HalfWidth - 0.2f, 3.5f));

    static float HalfWidth => 5 * Screen.Size.X / Screen.Size.Y;

    public Screens screens;

    readonly List<HOGHiddenObject> hidden = [];
    Difficulty difficulty = Difficulty.All[0];
    float objectGap;
    int timeBonus;
    long totalScore;

    public bool isSearching { get; private set; }

    public void StartGame(Difficulty difficulty)
    {
        this.difficulty = difficulty;
        Play();
    }

    protected override void ResetRound()
    {
        isSearching = false;
        screens.scoreBar.Hide();
        foreach (var node in Node.Children) node.Destroy();
    }

    protected override void Begin()
    {
        (objectGap, timeBonus, totalScore) = (difficulty.Gap, timeBonusChange, 0);
        screens.clock.Begin(timeLeft, TimeUp);
        CreateLevel();
    }

    void CreateLevel()
    {
        var kinds = ObjectKind.All.ToArray();
        Random.Shuffle(kinds);
        var count = Random.Range(1, MaxHidden + 1);
        var positions = (from y in Lattice(Area.Min.Y, Area.Max.Y) from x in Lattice(Area.Min.X, Area.Max.X) select new Vector2(x, y)).ToArray();
        var wanted = Random.Scatter(count, Area.Grown(-objectGap / 2), objectGap * 3);
        if (difficulty.Size < 1) wanted = [.. wanted.Select(spot => positions.MinBy(position => Vector2.Distance(position, spot)))];
        foreach (var position in positions.Except(wanted)) Put(kinds[Random.Range(1, kinds.Length)], position, isHidden: false);
        hidden.Clear();
        hidden.AddRange(wanted.Select(position => Put(kinds[0], position, isHidden: true)));
        screens.ShowWanted(kinds[0], count, difficulty.ShowIconsOnTop);
        isSearching = true;
        screens.clock.Resume();
        Every(hintTime, ShowHint);
    }

    /// <summary>Returns evenly spaced coordinates between two values, <see cref="objectGap"/> apart.</summary>
    IEnumerable<float> Lattice(float from, float to)
    {
        var count = (int)((to - from) / objectGap);
        return Enumerable.Range(0, count).Select(i => (from + to) / 2 + (i - (count - 1) / 2f) * objectGap);
    }

    HOGHiddenObject Put(ObjectKind kind, Vector2 position, bool isHidden)
    {
        var node = Node.AddChild(kind.Name).At(position.X, position.Y);
        node.AddPicture(kind.Art, objectGap * difficulty.Size).Order = isHidden ? 10 : Random.Range(0, 6);
        node.LocalAngle = Random.Range(0, 360);
        node.UniformScale = 0;
        node.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.1f));
        return node.Add(new HOGHiddenObject { isHidden = isHidden });
    }

    void ShowHint()
    {
        hidden[0].ObjectHint();
        Sound.Play(Sounds.Tick);
    }

    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.Touches)
            if (isSearching && finger.WasPressed) Search(World.Pointer.ScreenToWorld(finger.Point));
    }

    void Search(Vector2 position)
    {
        var nearest = hidden.MinBy(hidden => Vector2.Distance(hidden.Node.Position2D, position))!;
        if (Vector2.Distance(nearest.Node.Position2D, position) <= objectGap * objectClickRadius) Find(nearest);
        else Error(position);
    }

    void Find(HOGHiddenObject item)
    {
        hidden.Remove(item);
        item.ObjectFind();
        screens.TickOff(hidden.Count);
        Cancel(ShowHint);
        Every(hintTime, ShowHint);
        if (hidden.Count == 0) Win();
    }

    void Error(Vector2 position)
    {
        var hidden = Node.GetAllInChildren<HOGHiddenObject>().MinBy(other => Vector2.Distance(other.Node.Position2D, position))!;
        if (hidden.isClicked) return; // The second tap of a double tap isn't a mistake.
        hidden.MarkWrong();
        screens.clock.SecondsLeft -= timeLoss;
        screens.clock.PunchScale(1.4f);
    }

    void Win()
    {
        isSearching = false;
        Cancel(ShowHint);
        screens.clock.Stop();
        screens.clock.Node.Get<Label>()!.Text += $" +{timeChange}";
        Sound.Play(Sounds.Win);
        Celebrate();
        var bonus = timeBonus * (int)MathF.Round(screens.clock.SecondsLeft);
        totalScore += bonus;
        timeBonus += timeBonusChange;
        screens.ShowScore(Random.Pick(victoryMessage), bonus, totalScore);
        ClearObjects();
        After(nextRoundDelay, NextRound);
    }

    void NextRound()
    {
        screens.clock.SecondsLeft += timeChange;
        screens.clock.PunchScale(1.4f);
        objectGap = MathF.Max(objectGap - gapChange, difficulty.GapMinimum);
        screens.scoreBar.Hide();
        CreateLevel();
    }

    void TimeUp()
    {
        isSearching = false;
        screens.finalScore.Text = $"{totalScore}";
        LoseUnlessRecord(screens.gameOverScreen, after: LookBack);
        foreach (var item in hidden) item.GrowTo(1.8f);
        After(LookBack, ClearObjects);
    }

    void ClearObjects()
    {
        foreach (var node in Node.Children) node.Get<HOGHiddenObject>()!.Throw();
    }
}
