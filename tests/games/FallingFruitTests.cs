using Whale.Dichoptic.FallingFruit;

namespace Whale.Tests.Games;

public class FallingFruitTests
{
    // First, the child chooses the eye to train: 右眼 is the right one, and 左眼 the left one.
    readonly Play play = Play.Open(new FallingFruitScene());

    DuCenterArea Bowl => play.Get<DuCenterArea>();
    Button[] FruitButtons => play.Get<DuGameManager>().fruitButtons;
    DuFruitController? LowestFruit => play.World.FindAll<DuFruitController>().MinBy(fruit => fruit.Node.Position2D.Y);
    DuFruitController? HighestFruit => play.World.FindAll<DuFruitController>().MaxBy(fruit => fruit.Node.Position2D.Y);

    /// <summary>The number of correct answers in a row, such as "×3". It isn't shown if there is none.</summary>
    string? StreakText => play.Texts.FirstOrDefault(text => text.StartsWith('×'));

    /// <summary>The button with the picture of the lowest fruit.</summary>
    Button CorrectButton => FruitButtons[LowestFruit!.fruitIndex];

    Button WrongButton => FruitButtons[(LowestFruit!.fruitIndex + 1) % FruitButtons.Length];

    [Fact]
    public void A_streak_of_right_fruit_is_counted_until_a_wrong_one()
    {
        play.Tap("右眼").Tap("开始");
        play.Until(() => play.Texts.Contains("×12"), AnswerCorrectly);
        var secondsForTwelveFruits = play.World.Time.Now;
        Assert.InRange(secondsForTwelveFruits, 15, 25);
        play.Until(() => StreakText == null, AnswerWrongly);
        play.Until(() => play.Texts.Contains("×1"), AnswerCorrectly);
    }

    void AnswerCorrectly()
    {
        if (LowestFruit) play.Tap(CorrectButton);
        play.Frames(5);
    }

    void AnswerWrongly()
    {
        if (LowestFruit) play.Tap(WrongButton);
        play.Frames(5);
    }

    [Fact]
    public void A_chosen_button_stays_lit_until_a_fruit_has_fallen_into_the_bowl()
    {
        play.Tap("右眼").Tap("开始");
        AnswerCorrectly();
        var chosenButton = CorrectButton.Node.Get<ButtonLook>()!;
        Assert.True(chosenButton.IsChosen);
        play.Until(() => play.Texts.Contains("×1")).Frames(1);
        Assert.False(chosenButton.IsChosen);
    }

    [Fact]
    public void The_bowl_changes_at_once_even_if_the_lowest_fruit_needs_the_old_kind()
    {
        play.Tap("右眼").Tap("开始");
        play.Until(() => HighestFruit && HighestFruit.fruitIndex != LowestFruit!.fruitIndex, AnswerCorrectly);
        play.Tap(CorrectButton);
        var nextKind = HighestFruit!.fruitIndex;
        play.Tap(FruitButtons[nextKind]);
        Assert.Equal(nextKind, Bowl.currentFruitIndex);
    }

    [Fact]
    public void Mistakes_dont_slow_the_fruit_down()
    {
        const float maxFallingSpeed = 3;

        play.Tap("左眼").Tap("开始");
        AnswerCorrectly(); // The first fruit falls only after a correct answer.
        // After a minute, new fruit falls as fast as it ever does. Some seconds later, such a fruit is the lowest one.
        play.Until(() => play.World.Time.Now >= 70, AnswerWrongly);
        Assert.Equal(maxFallingSpeed, LowestFruit!.initialSpeed);
    }

    [Fact]
    public void The_first_fruit_waits_until_the_child_finds_its_button()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        var firstFruit = LowestFruit!;
        play.Tap(firstFruit).Wait(0.05f);
        Assert.True(CorrectButton.Node.EffectScale > 1.05f); // All buttons bounce, to show that they are to be tapped.
        play.Tap(WrongButton).Wait(10); // Neither tap lets the fruit fall.
        Assert.Equal([firstFruit], play.World.FindAll<DuFruitController>(includeHidden: true));
        Assert.True(IsBowlEmpty);
        Assert.Null(StreakText);

        play.Tap(CorrectButton).Wait(3);
        Assert.Contains("×1", play.Texts);
    }

    [Fact]
    public void A_child_who_stops_after_the_first_fruit_sees_the_guide_hand()
    {
        play.Tap("右眼").Tap("开始");
        AnswerCorrectly();
        play.Wait(12);
        var hand = play.Get<GuideHand>();
        Assert.True(hand.IsVisible);
        Assert.Equal(CorrectButton.Icon().Node, hand.Target);
    }

    [Fact]
    public void The_bowl_is_empty_at_the_start_of_each_round()
    {
        play.Tap("左眼").Tap("开始").Wait(1);
        play.Tap(CorrectButton);
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap("开始").Wait(1);
        Assert.True(IsBowlEmpty);
    }

    bool IsBowlEmpty => Bowl.currentFruitIndex == -1;

    [Fact]
    public void Only_the_trained_eye_sees_which_button_the_first_fruit_needs()
    {
        play.Tap("右眼").Tap("开始").Wait(1);
        // As a hint, the picture on the correct button bounces every 1.2 s. Only the right eye may see this.
        var picture = CorrectButton.Icon().Node;
        var hasBounced = false;
        var firstScreenshot = play.Screenshot();
        for (var tenthOfSecond = 1; tenthOfSecond <= 12; tenthOfSecond++)
        {
            play.Wait(0.1f);
            hasBounced |= picture.EffectScale > 1.1f;
            AssertSameForLeftEye(firstScreenshot, play.Screenshot());
        }
        Assert.True(hasBounced);
    }

    static void AssertSameForLeftEye(Screenshot before, Screenshot after)
    {
        // Every third pixel in both directions is enough, and nine times as fast.
        for (var y = 0; y < before.Height; y += 3)
        {
            for (var x = 0; x < before.Width; x += 3)
            {
                // The right eye sees only red through the glasses, and the left eye only the other colours.
                var colorBefore = before[x, y];
                var colorAfter = after[x, y];
                var isSame = colorBefore.G == colorAfter.G && colorBefore.B == colorAfter.B;
                Assert.True(isSame, $"The left eye sees a change at {x}, {y}.");
            }
        }
    }

    /// <param name="seconds">Playing time.</param>
    /// <param name="speed">Units per second.</param>
    /// <param name="interval">Seconds between two fruits.</param>
    [Theory]
    [InlineData(0, 0.8f, 2)]
    [InlineData(10, 0.8f, 1.917f)]
    [InlineData(30, 1.68f, 1.75f)]
    [InlineData(50, 2.56f, 1.583f)]
    [InlineData(100, 3, 1.5f)]
    public void Fruit_falls_faster_and_comes_more_often_during_the_first_minute(float seconds, float speed, float interval)
    {
        var difficulty = play.Get<DuFruitSpawner>().DifficultyAfter(seconds);
        Assert.Equal(speed, difficulty.Speed, 0.001f);
        Assert.Equal(interval, difficulty.Interval, 0.001f);
    }

    [Fact]
    public void Fruit_can_come_in_the_order_of_the_buttons_and_one_at_a_time()
    {
        var spawner = play.Get<DuFruitSpawner>();
        spawner.randomSpawn = false;
        spawner.maxActiveFruits = 1;
        play.Tap("右眼").Tap("开始");

        var kinds = new List<int>();
        DuFruitController? previousFruit = null;
        play.Until(() => kinds.Count == 5, NoteKindAndAnswer);
        Assert.Equal([1, 2, 3, 0, 1], kinds);

        void NoteKindAndAnswer()
        {
            Assert.Equal(HighestFruit, LowestFruit);
            var isNewFruit = LowestFruit && LowestFruit != previousFruit;
            if (isNewFruit) kinds.Add(LowestFruit!.fruitIndex);
            previousFruit = LowestFruit;
            AnswerCorrectly();
        }
    }

    [Fact]
    public void All_fruit_is_shown_to_the_chosen_eye()
    {
        foreach (var (eyeName, eye) in new[] { ("右眼", Eye.Right), ("左眼", Eye.Left) })
        {
            // Unlike Tap, Train can change to the other eye.
            play.Train(eyeName).Tap("开始");
            play.Tap(CorrectButton).Wait(1);
            var fruitPictures = play.Get<DuGameManager>().fruitLayer.GetAllInChildren<Picture>();
            Assert.Equal(7, fruitPictures.Count); // four fruits on the buttons, one in the bowl and two in the air
            Assert.All(fruitPictures, picture => Assert.Equal(eye, picture.Eye));
            ReturnToChoiceOfEye();
        }
    }

    [Fact]
    public void The_back_key_leads_to_the_choice_of_the_eye()
    {
        // From the first page, one press is enough.
        play.Tap("左眼").Tap(Key.Escape);

        play.Train("右眼").Tap("开始").Wait(1);
        ReturnToChoiceOfEye();
        Assert.Contains("哪只眼睛弱视？", play.Texts);
        Assert.Empty(play.World.FindAll<DuFruitController>(includeHidden: true));
    }

    /// <summary>Leaves a round with the first press of the back key, and the first page with the second one.</summary>
    void ReturnToChoiceOfEye()
    {
        play.Tap(Key.Escape).Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
    }

    [Fact]
    public void The_game_pauses_while_another_window_is_in_front()
    {
        play.Tap("左眼").Tap("开始");
        AnswerCorrectly();
        var fruitY = LowestFruit!.Node.Position2D.Y;

        play.World.ReportFocus(false);
        play.Wait(5);
        Assert.Equal(fruitY, LowestFruit!.Node.Position2D.Y);

        play.World.ReportFocus(true);
        play.Wait(0.5f);
        Assert.True(LowestFruit!.Node.Position2D.Y < fruitY);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("右眼").Tap("开始"), Act: TapCorrectButton, Score: () => Streak);

    int Streak => StreakText == null ? 0 : int.Parse(StreakText[1..]);

    void TapCorrectButton(SimulatedChild child)
    {
        // A chosen button is lit until the fruit has landed, so the child doesn't tap it again.
        if (LowestFruit && !CorrectButton.Node.Get<ButtonLook>()!.IsChosen) child.Tap(CorrectButton);
    }
}
