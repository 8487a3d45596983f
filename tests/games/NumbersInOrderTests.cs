using Whale.Dichoptic.NumbersInOrder;

namespace Whale.Tests.Games;

public class NumbersInOrderTests
{
    readonly Play play = Play.Open(new NumbersInOrderScene());

    /// <summary>The numbers that are left on the board.</summary>
    List<shxqNumberPrefab> Numbers => play.World.FindAll<shxqNumberPrefab>();

    int SavedLevel => play.World.Settings.GetInt("CurrentLevel");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("右眼").Tap("开始").Wait(1), Act: child => child.TapNext(Numbers.OrderBy(ValueOf)), Score: () => SavedLevel);

    static int ValueOf(shxqNumberPrefab number) => int.Parse(number.numberText.Text);

    shxqNumberPrefab Find(int value) => Numbers.Single(number => ValueOf(number) == value);

    [Fact]
    public void Each_level_adds_five_numbers_up_to_forty_and_none_overlap()
    {
        (int Level, int NumberCount)[] levels =
            [(1, 5), (2, 10), (3, 15), (4, 20), (5, 25), (6, 30), (7, 35), (8, 40), (9, 40), (10, 40)];

        const float minDistanceFromEdge = 72;
        play.Tap("右眼").Tap("开始");
        foreach (var (level, numberCount) in levels)
        {
            play.Wait(1.4f);
            Assert.Contains($"关卡: {level}", play.Texts);
            Assert.Equal(level, SavedLevel);
            Assert.Equal(numberCount, Numbers.Count);
            var screenXs = Numbers.ConvertAll(number => play.World.Pointer.ScreenPositionOf(number.Node).X);
            Assert.All(screenXs, x => Assert.InRange(x, minDistanceFromEdge, Screen.Size.X - minDistanceFromEdge));
            AssertNoneOverlap();

            PopAll(numberCount);
            Assert.Empty(Numbers);
            Assert.Contains("太棒了！", play.Texts);
            play.Wait(1.2f);
        }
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

    void PopAll(int count)
    {
        for (var value = 1; value <= count; value++) play.Tap(Find(value));
    }

    [Fact]
    public void Only_the_next_number_blinks_and_can_be_popped()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        play.Tap(Find(1)).Tap(Find(3));

        // The wrong number shakes.
        var wrongNumber = Find(3).Node;
        var transform = wrongNumber.LocalToWorldAsDrawn;
        play.Frames(5);
        Assert.NotEqual(transform, wrongNumber.LocalToWorldAsDrawn);

        // After a short penalty, the right number is accepted.
        play.Wait(0.5f).Tap(Find(2)).Frames(5);
        Assert.Equal([3, 4, 5], Numbers.Select(ValueOf).Order());

        // The next number changes every 0.4 s, which is 10 times in 4 s. All numbers stay readable.
        const int framesPerSecond = 60;
        var numbers = Numbers.OrderBy(ValueOf).ToList();
        var changeCounts = new int[numbers.Count];
        for (var frame = 0; frame < 4 * framesPerSecond; frame++)
        {
            var opacities = numbers.ConvertAll(number => number.numberText.Tint.A);
            Assert.All(opacities, opacity => Assert.InRange(opacity, 0.4f, 1));
            play.Frames(1);
            for (var i = 0; i < numbers.Count; i++)
            {
                if (numbers[i].numberText.Tint.A != opacities[i]) changeCounts[i]++;
            }
        }
        Assert.Equal([10, 0, 0], changeCounts);
    }

    [Fact]
    public void The_chosen_eye_is_saved_and_each_choice_restarts_at_the_first_level()
    {
        foreach (var (eyeName, savedMode, eye) in new[] { ("右眼", 1, Eye.Right), ("左眼", 0, Eye.Left) })
        {
            play.World.Settings.Set("CurrentLevel", 7);
            // Unlike Tap, Train also confirms the change to the other eye.
            play.Train(eyeName);
            Assert.Equal(savedMode, play.World.Settings.GetInt("GameMode", -1));
            Assert.Equal(1, SavedLevel);

            play.Tap("开始").Wait(1);
            Assert.Equal(5, Numbers.Count);
            foreach (var number in Numbers)
            {
                Assert.Equal(eye, number.Node.Get<Picture>()!.Eye);
                Assert.Equal(eye, number.numberText.Eye);
            }
            play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Wait(0.5f);
        }
    }

    [Fact]
    public void Going_back_cancels_the_next_level()
    {
        // Goes back from the start page, and then from a round whose numbers are just about to appear.
        play.Tap("左眼").Tap(Key.Escape).Wait(0.5f);
        play.Tap("左眼").Tap("开始").Tap(Key.Escape).Wait(1).Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("要练哪只眼睛？", play.Texts);

        play.Tap("左眼").Tap("开始").Wait(1);
        PopAll(5);
        play.Tap(Key.Escape).Wait(3);
        Assert.Empty(play.World.FindAll<shxqNumberPrefab>(includeHidden: true));
        Assert.Equal(2, SavedLevel);
    }
}
