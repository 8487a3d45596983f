namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>
/// Runs the rounds until the time is up. Each round shows a pile of objects, in which the child has to find all objects of one kind.
/// </summary>
public sealed class HOGGameController : Game
{
    /// <summary>Distance from the middle of the screen to its upper edge, in world units.</summary>
    const float HalfScreenHeight = 5;

    /// <summary>Seconds for which the child sees the missed objects before the result page covers them.</summary>
    const float SecondsToResult = 2;

    /// <summary>The kinds of objects in the pile. There have to be at least two.</summary>
    public IReadOnlyList<ObjectKind> objectList = ObjectKind.All;

    /// <summary>
    /// Smallest and largest number of objects that the child has to find in a round. These two are half as likely as the numbers between
    /// them.
    /// </summary>
    public (int Min, int Max) hiddenObjectsRange = (1, 3);

    /// <summary>The objects of each round are closer together by this distance.</summary>
    public float gapChange = 0.05f;

    /// <summary>Seconds on the clock at the start of a game.</summary>
    public float timeLeft = 30;

    /// <summary>Seconds that the child gains with each round.</summary>
    public float timeChange = 5;

    /// <summary>Seconds that the child loses with each wrong tap.</summary>
    public float timeLoss = 1;

    /// <summary>Seconds without a find until an object moves as a hint, and between two hints.</summary>
    public float hintTime = 5;

    /// <summary>Seconds from the end of a round to the next one.</summary>
    public float nextRoundDelay = 4;

    /// <summary>Points for each remaining second in the first round.</summary>
    public int timeBonus = 100;

    /// <summary>Each further round adds this number to the points for each remaining second.</summary>
    public int timeBonusChange = 100;

    /// <summary>Distance within which a tap hits an object, as a fraction of the distance between neighbouring objects.</summary>
    public float objectClickRadius = 0.8f;

    // At the end of a round, all objects are thrown up. These are the ranges of their speeds to the right and upwards, in units per second.
    public (float Min, float Max) objectFallSpeedX = (-2, 2);
    public (float Min, float Max) objectFallSpeedY = (3, 6);

    /// <summary>Range of the speeds at which the thrown objects rotate, in degrees per second.</summary>
    public (float Min, float Max) objectRotateSpeed = (-200, 200);

    /// <summary>Praise at the end of a round. One of these texts appears at random.</summary>
    public string[] victoryMessage = ["太棒了！", "眼力真好！", "都找到了！", "真厉害！"];

    public Screens screens;

    /// <summary>The objects that the child hasn't found yet.</summary>
    readonly List<HOGHiddenObject> wantedObjects = [];

    Difficulty difficulty = Difficulty.All[0];

    /// <summary>Distance between the centres of neighbouring objects.</summary>
    float objectGap;

    /// <summary>Points for each remaining second in this round.</summary>
    int pointsPerSecond;

    long totalScore;

    public bool isSearching { get; private set; }

    /// <summary>Area in which the objects lie: the whole screen except its top.</summary>
    static Rect Area
    {
        get
        {
            var halfScreenWidth = HalfScreenHeight * Screen.Size.X / Screen.Size.Y;
            return new(new(0.2f - halfScreenWidth, -4.9f), new(halfScreenWidth - 0.2f, 3.5f));
        }
    }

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
        objectGap = difficulty.Gap;
        pointsPerSecond = timeBonus;
        totalScore = 0;
        screens.clock.Begin(timeLeft, TimeUp);
        CreateLevel();
    }

    // ---- Creating the pile ----

    void CreateLevel()
    {
        var kinds = objectList.ToArray();
        Random.Shuffle(kinds);
        var wantedKind = kinds[0];
        var wantedCount = (int)MathF.Round(RandomIn(hiddenObjectsRange));

        var gridPositions = (from y in GridCoordinates(Area.Min.Y, Area.Max.Y)
                             from x in GridCoordinates(Area.Min.X, Area.Max.X)
                             select new Vector2(x, y)).ToArray();
        var wantedPositions = Random.Scatter(wantedCount, Area.Grown(-objectGap / 2), gap: objectGap * 3);
        // If the objects don't overlap, a wanted object takes the place of another one. Otherwise it lies on top of them.
        if (!difficulty.DoObjectsOverlap) wantedPositions = [.. wantedPositions.Select(position => NearestOf(gridPositions, position))];

        foreach (var position in gridPositions.Except(wantedPositions))
        {
            var otherKind = kinds[Random.Range(1, kinds.Length)];
            AddObject(otherKind, position, isWanted: false);
        }
        wantedObjects.Clear();
        foreach (var position in wantedPositions) wantedObjects.Add(AddObject(wantedKind, position, isWanted: true));

        screens.ShowWanted(wantedKind, wantedCount, difficulty.ShowIconsOnTop);
        isSearching = true;
        ExpectLateTaps(SlowestReaction);
        screens.clock.Resume();
        Every(hintTime, ShowHint);
    }

    /// <summary>Returns evenly spaced coordinates between two values, <see cref="objectGap"/> apart.</summary>
    IEnumerable<float> GridCoordinates(float from, float to)
    {
        var count = (int)((to - from) / objectGap);
        return Enumerable.Range(0, count).Select(i => (from + to) / 2 + (i - (count - 1) / 2f) * objectGap);
    }

    static Vector2 NearestOf(Vector2[] positions, Vector2 target) => positions.MinBy(position => Vector2.Distance(position, target));

    HOGHiddenObject AddObject(ObjectKind kind, Vector2 position, bool isWanted)
    {
        var node = Node.AddChild(kind.Name).At(position.X, position.Y);
        node.AddPicture(kind.Art, objectGap * difficulty.Size).Order = isWanted ? 10 : Random.Range(0, 6);
        node.LocalAngle = Random.Range(0, 360);
        node.UniformScale = 0;
        node.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.1f));
        return node.Add(new HOGHiddenObject { isHidden = isWanted });
    }

    // ---- Searching ----

    void ShowHint()
    {
        // The hints stop when the last object is found, so the list isn't empty.
        wantedObjects[0].ObjectHint();
        Sound.Play(Sounds.Tick);
    }

    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.FingersInWorld)
        {
            // The first finger may have ended the search.
            if (isSearching && finger.WasPressed) Search(World.Viewport.ScreenToWorld(finger.Point));
        }
    }

    void Search(Vector2 tapPosition)
    {
        var nearest = NearestOf(wantedObjects, tapPosition);
        var distance = Vector2.Distance(nearest.Node.Position2D, tapPosition);
        if (distance <= objectGap * objectClickRadius) Find(nearest);
        else Error(tapPosition);
    }

    static HOGHiddenObject NearestOf(List<HOGHiddenObject> objects, Vector2 target) =>
        objects.MinBy(item => Vector2.Distance(item.Node.Position2D, target))!;

    void Find(HOGHiddenObject item)
    {
        wantedObjects.Remove(item);
        item.ObjectFind();
        ExpectLateTaps(SlowestReaction);
        screens.TickOff(wantedObjects.Count);
        Cancel(ShowHint);
        Every(hintTime, ShowHint);
        if (wantedObjects.Count == 0) Win();
    }

    /// <summary>Handles a tap that has hit no wanted object. If it has hit another object, the mistake costs time.</summary>
    void Error(Vector2 tapPosition)
    {
        // The child may not have seen yet that an object has been found, that the pile is new, or that the previous tap was wrong.
        if (IsTapLate) return;
        var tappedObject = NearestOf(Node.GetAllInChildren<HOGHiddenObject>(), tapPosition);
        var objectRadius = objectGap * difficulty.Size / 2;
        var isBesideObject = Vector2.Distance(tappedObject.Node.Position2D, tapPosition) > objectRadius;
        if (isBesideObject) return;
        tappedObject.MarkWrong();
        ExpectLateTaps(SlowestReaction);
        screens.clock.SecondsLeft -= timeLoss;
        screens.clock.PunchScale(1.4f);
    }

    // ---- Ending a round ----

    void Win()
    {
        isSearching = false;
        Cancel(ShowHint); // The game goes on, so the hints don't stop by themselves as they do when the time is up.
        screens.clock.Stop();
        // The clock already shows the gained seconds. The next round adds them.
        screens.clock.Node.Get<Label>()!.Text += $" +{timeChange}";
        Sound.Play(Sounds.Win);
        Celebrate();

        var roundScore = pointsPerSecond * (int)MathF.Round(screens.clock.SecondsLeft);
        totalScore += roundScore;
        pointsPerSecond += timeBonusChange;
        screens.ShowScore(Random.Pick(victoryMessage), roundScore, totalScore);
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
        Lose(screens.gameOverScreen, after: SecondsToResult);
        foreach (var item in wantedObjects) item.GrowTo(1.8f);
        After(SecondsToResult, ClearObjects);
    }

    void ClearObjects()
    {
        foreach (var node in Node.Children)
        {
            var velocity = new Vector2(RandomIn(objectFallSpeedX), RandomIn(objectFallSpeedY));
            node.Get<HOGHiddenObject>()!.Throw(velocity, spin: RandomIn(objectRotateSpeed));
        }
    }

    float RandomIn((float Min, float Max) range) => Random.Range(range.Min, range.Max);
}
