using Whale.Dichoptic.NumbersInOrder;

namespace Whale.Tests.Games;

public class NumbersInOrderTests
{
    /// <summary>
    /// Seconds from the start of the first level until a wrong number counts as a mistake. Earlier, the child may not have seen the numbers.
    /// </summary>
    const float SecondsToFirstMistake = 1.6f;

    readonly Play play = Play.Open(new NumbersInOrderScene());

    /// <summary>The numbers that are left on the board, in ascending order.</summary>
    List<shxqNumberPrefab> Numbers => [.. play.World.FindAll<shxqNumberPrefab>().OrderBy(ValueOf)];

    int SavedLevel => play.World.Settings.GetInt("CurrentLevel");

    static int ValueOf(shxqNumberPrefab number) => int.Parse(number.numberText.Text);

    shxqNumberPrefab Find(int value) => Numbers.Single(number => ValueOf(number) == value);

    [Fact]
    public void Each_level_adds_five_numbers_up_to_forty_and_none_overlap()
    {
        play.Tap("右眼").Tap("开始");
        for (var level = 1; level <= 10; level++)
        {
            play.Wait(1.4f); // until all numbers have appeared
            Assert.Contains($"关卡: {level}", play.Texts);
            Assert.Equal(level, SavedLevel);
            var expectedCount = Math.Min(level * 5, 40);
            Assert.Equal(expectedCount, Numbers.Count);
            AssertNoneIsBeyondSides();
            AssertNoneOverlap();

            PopAll();
            Assert.Empty(Numbers);
            Assert.Contains("太棒了！", play.Texts);
            play.Wait(1.2f); // until the next level begins
        }
    }

    void AssertNoneIsBeyondSides()
    {
        const float minDistanceFromEdge = 72;
        var screenXs = Numbers.ConvertAll(number => play.World.Viewport.ScreenPositionOf(number.Node).X);
        Assert.All(screenXs, x => Assert.InRange(x, minDistanceFromEdge, Screen.Size.X - minDistanceFromEdge));
    }

    void AssertNoneOverlap()
    {
        var width = Numbers[0].Node.Get<Box>()!.Size.X;
        var positions = Numbers.ConvertAll(number => number.Node.LocalPosition2D);
        for (var i = 0; i < positions.Count; i++)
        {
            for (var j = 0; j < i; j++) Assert.True(Vector2.Distance(positions[i], positions[j]) > width);
        }
    }

    void PopAll()
    {
        foreach (var number in Numbers) play.Tap(number);
    }

    [Fact]
    public void A_wrong_number_shakes_and_the_right_one_is_accepted_soon_after()
    {
        play.Tap("左眼").Tap("开始").Wait(SecondsToFirstMistake);
        play.Tap(Find(1));
        var wrongNumber = Find(3).Node;
        play.Tap(wrongNumber);
        var transform = wrongNumber.LocalToWorldAsDrawn;
        play.Frames(5);
        Assert.NotEqual(transform, wrongNumber.LocalToWorldAsDrawn);

        play.Wait(0.5f);
        play.Tap(Find(2)).Frames(5);
        Assert.Equal([3, 4, 5], Numbers.Select(ValueOf));
    }

    /// <summary>A child who taps the numbers quickly may miss one, and sees only later that the next ones were wrong.</summary>
    [Fact]
    public void Several_wrong_numbers_in_quick_succession_are_one_mistake()
    {
        play.Tap("左眼").Tap("开始").Wait(SecondsToFirstMistake);
        var game = play.Get<shxqLevelManager>();
        play.Tap(Find(2));
        Assert.True(game.IsCoolingDown);
        play.Wait(0.6f);
        Assert.False(game.IsCoolingDown);

        play.Tap(Find(3));
        Assert.False(game.IsCoolingDown);
        play.Tap(Find(1));
        Assert.Equal([2, 3, 4, 5], Numbers.Select(ValueOf));

        play.Wait(1).Tap(Find(4));
        Assert.True(game.IsCoolingDown);
    }

    [Fact]
    public void Only_the_next_number_pulses()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        play.Tap(Find(1)).Wait(1);
        var numbers = Numbers;
        var initialTransforms = numbers.ConvertAll(DrawnTransform);
        var pulsingNumbers = new HashSet<int>();
        for (var frame = 0; frame < play.UpdateRate; frame++)
        {
            play.Frames(1);
            for (var i = 0; i < numbers.Count; i++)
            {
                if (DrawnTransform(numbers[i]) != initialTransforms[i]) pulsingNumbers.Add(ValueOf(numbers[i]));
            }
        }
        Assert.Equal([2], pulsingNumbers);

        static Matrix4x4 DrawnTransform(shxqNumberPrefab number) => number.Node.LocalToWorldAsDrawn;
    }

    [Fact]
    public void The_chosen_eye_is_saved_and_each_choice_restarts_at_the_first_level()
    {
        AssertChoice("右眼", expectedMode: 1, Eye.Right);
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        AssertChoice("左眼", expectedMode: 0, Eye.Left);
    }

    void AssertChoice(string buttonText, int expectedMode, Eye expectedEye)
    {
        play.World.Settings.Set("CurrentLevel", 7); // as if the child had reached this level before
        play.Train(buttonText);
        Assert.Equal(expectedMode, play.World.Settings.GetInt("GameMode", fallback: -1));
        Assert.Equal(1, SavedLevel);

        play.Tap("开始").Wait(1);
        Assert.Equal(5, Numbers.Count);
        foreach (var number in Numbers)
        {
            Assert.Equal(expectedEye, number.Node.Get<Picture>()!.Eye);
            Assert.Equal(expectedEye, number.numberText.Eye);
        }
    }

    [Fact]
    public void The_back_key_leads_to_the_choice_of_the_eye_even_before_the_numbers_appear()
    {
        play.Tap("左眼").Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("哪只眼睛弱视？", play.Texts);

        play.Tap("左眼").Tap("开始");
        play.Tap(Key.Escape).Wait(1); // leaves the level before its numbers have appeared
        play.Tap(Key.Escape).Wait(0.5f); // leaves the start page
        Assert.Contains("哪只眼睛弱视？", play.Texts);
    }

    [Fact]
    public void Going_back_after_a_win_cancels_the_next_level()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        PopAll();
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(play.World.FindAll<shxqNumberPrefab>(includeHidden: true));
        Assert.Equal(2, SavedLevel);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("右眼").Tap("开始").Wait(1);
        return new(play, Act: child => child.TapNext(Numbers), Score: () => SavedLevel);
    }
}
