namespace Whale.Dichoptic.TargetFish;

/// <summary>Runs one level after another. In each, the child has to tap all fish of one kind before the time is up.</summary>
public sealed class zchyGameManager : Game
{
    /// <summary>Number of levels for which each entry of <see cref="levels"/> counts.</summary>
    const int LevelsPerEntry = 3;

    /// <summary>Maximum number of fish. If there were more, they would hide each other.</summary>
    const int MaxFishCount = 150;

    /// <summary>Minimum distance between fish at the start, if the tank has enough room for it.</summary>
    const float MinFishDistance = 1.7f;

    /// <summary>When a level starts, a large picture of the wanted fish is shown for this many seconds.</summary>
    const float TargetShowSeconds = 1;

    /// <summary>The picture of the wanted fish takes this many seconds to fly to its panel.</summary>
    const float TargetFlightSeconds = 0.5f;

    /// <summary>After a lost level, the missed fish line up beside the result page, this far from the middle of the screen.</summary>
    const float MissedFishX = 7.6f;

    /// <summary>Position of the wanted fish's picture on its panel.</summary>
    static readonly Vector2 TargetPositionOnPanel = new(-190, 0);

    /// <summary>Offset from the panel to the middle of the screen, where the picture of the wanted fish first appears.</summary>
    static readonly Vector2 OffsetToMiddle = new(40, -560);

    /// <summary>
    /// Difficulty of the levels. The first entry counts for levels 1 to 3, the second one for levels 4 to 6, and so on. The last one also
    /// counts for all later levels.
    /// </summary>
    public Level[] levels = [.. Level.All];

    public Template fishPrefab;

    /// <summary>Node in the middle of the tank. All fish are its children.</summary>
    public Node fishSpawnArea;

    public Node successPanel, failPanel;
    public Label levelText, remainingFishText;
    public RoundClock clock;
    public Picture targetFishImage;

    /// <summary>Fish that can still be tapped, the wanted ones first.</summary>
    readonly List<zchyFish> allFishList = [];

    int remainingTargetFish;

    /// <summary>The fish that the guide hand points at if the child finds none.</summary>
    zchyFish? guidedFish;

    public int currentLevel { get; private set; } = 1;

    /// <summary>Starts again with the first level.</summary>
    public void StartGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        foreach (var fish in fishSpawnArea.Children) fish.Destroy();
        allFishList.Clear();
    }

    protected override void Begin()
    {
        var level = FindLevel(currentLevel);
        remainingTargetFish = Random.Range(level.MinTargets, level.MaxTargets + 1);
        var targetKind = Random.Range(0, Props.Fish.Length);
        SpawnFish(level, targetKind);
        guidedFish = allFishList[0]; // the first of the wanted fish
        levelText.Text = $"第 {currentLevel} 关";
        targetFishImage.Art = Props.Fish[targetKind];
        ShowRemaining();

        // The clock shows the full time, but stands still until the child has seen which fish to look for. Until then, no fish is wrong.
        clock.Begin(level.Seconds, OnTimeUp);
        clock.Stop();
        const float secondsUntilSearch = TargetShowSeconds + TargetFlightSeconds;
        After(secondsUntilSearch, clock.Resume);
        ExpectLateTaps(secondsUntilSearch);
        ShowTarget();
    }

    Level FindLevel(int number)
    {
        var entry = Math.Min((number - 1) / LevelsPerEntry, levels.Length - 1);
        var level = levels[entry];
        var firstNumber = entry * LevelsPerEntry + 1;
        var fishCount = level.FishCount + level.FishIncrease * (number - firstNumber);
        return level with { FishCount = Math.Min(fishCount, MaxFishCount) };
    }

    /// <summary>Shows a large picture of the wanted fish, which then flies to its panel.</summary>
    void ShowTarget()
    {
        var picture = targetFishImage.Node;
        // The child may have left the previous level while the picture was still flying.
        picture.StopTweens();
        picture.LocalPosition2D = OffsetToMiddle;
        picture.UniformScale = 4;
        picture.MoveToLocal(TargetPositionOnPanel, TargetFlightSeconds).Ease(Ease.InOut).Delay(TargetShowSeconds);
        picture.ScaleTo(1, TargetFlightSeconds).Ease(Ease.InOut).Delay(TargetShowSeconds);
    }

    /// <summary>Creates the fish that the child has to find, and also fish of the two other kinds.</summary>
    void SpawnFish(Level level, int targetKind)
    {
        var tankArea = new Rect(-zchyFish.Boundary, zchyFish.Boundary);
        var positions = new Queue<Vector2>(Random.Scatter(level.FishCount, tankArea, MinFishDistance));
        Spawn(remainingTargetFish, targetKind);

        int[] allKinds = [0, 1, 2];
        var otherKinds = Array.FindAll(allKinds, kind => kind != targetKind);
        var otherCount = level.FishCount - remainingTargetFish;
        var firstOtherCount = (int)MathF.Round(otherCount / 2f);
        Spawn(firstOtherCount, otherKinds[0]);
        Spawn(otherCount - firstOtherCount, otherKinds[1]);

        void Spawn(int count, int kind)
        {
            for (var i = 0; i < count; i++)
            {
                var fish = fishPrefab.Instantiate(fishSpawnArea).Get<zchyFish>()!;
                fish.Appear(level, Props.Fish[kind], isTarget: kind == targetKind, positions.Dequeue());
                allFishList.Add(fish);
            }
        }
    }

    protected override void OnUpdate()
    {
        foreach (var finger in World.Pointer.FingersInWorld)
        {
            // The tap of another finger may have ended the round.
            if (IsPlaying && finger.WasPressed) CheckFishClick(World.Viewport.ScreenToWorld(finger.Point));
        }
        // A fish that the child has found is disabled, and disappears a moment later.
        if (guidedFish && guidedFish.IsEnabled) ShowGuideHand(guidedFish, idleSeconds: 10);
    }

    void CheckFishClick(Vector2 position)
    {
        // If fish overlap, this finds a wanted one, because the wanted fish come first in the list.
        var tappedFish = allFishList.Find(fish => fish.IsAt(position));
        if (!tappedFish) Burst.ShowAt(World.SceneRoot, new(position, 0), BurstLook.Ring, width: 2);
        else if (tappedFish.isTargetFish) OnTargetFishClicked(tappedFish);
        else if (!IsTapLate) tappedFish.MarkWrong();
    }

    void OnTargetFishClicked(zchyFish fish)
    {
        allFishList.Remove(fish);
        fish.Vanish();
        // Many children tap a fish twice, and the second tap may hit another fish behind it.
        ExpectLateTaps(UsualReaction);
        remainingTargetFish--;
        ShowRemaining();
        if (remainingTargetFish == 0) WinLevel();
    }

    void ShowRemaining()
    {
        remainingFishText.Text = $"剩余目标：{remainingTargetFish} 条";
        targetFishImage.PunchScale(1.1f);
    }

    /// <summary>Ends the level and opens the result page. Tests call this to skip levels.</summary>
    public void WinLevel()
    {
        currentLevel++;
        Win(successPanel);
    }

    /// <summary>Highlights the missed fish, and then lines them up beside the result page.</summary>
    void OnTimeUp()
    {
        foreach (var fish in allFishList)
        {
            if (fish.isTargetFish) fish.GrowTo(1.7f);
            else fish.FadeTo(0.2f, 0.4f);
        }
        Lose(failPanel);
        After(ResultDelay, LineUpMissedFish);
    }

    /// <summary>Lets the missed fish swim to both sides of the result page, alternately left and right.</summary>
    void LineUpMissedFish()
    {
        var missedFish = allFishList.FindAll(fish => fish.isTargetFish);
        var rowCount = (missedFish.Count + 1) / 2;
        var middleRow = (rowCount - 1) / 2f;
        var availableHeight = zchyFish.Boundary.Y * 2;
        var rowSpacing = MathF.Min(2, availableHeight / rowCount);
        for (var i = 0; i < missedFish.Count; i++)
        {
            var x = i % 2 == 0 ? -MissedFishX : MissedFishX;
            var row = i / 2;
            missedFish[i].SwimTo(new(x, (row - middleRow) * rowSpacing));
        }
    }
}
