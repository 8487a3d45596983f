using Whale.Dichoptic.FriendEggs;

namespace Whale.Tests.Games;

public class FriendEggsTests
{
    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new FriendEggsScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(0.6f);

    ZpGameManager Game => play.Get<ZpGameManager>();
    ZpEgg[] Eggs => Game.eggPositions;
    ZpEgg RightEgg => Eggs.Single(egg => egg.isCorrectEgg);
    ZpEgg WrongEgg => Eggs.First(egg => !egg.isCorrectEgg);

    /// <summary>The animal whose egg the child has to find.</summary>
    Art? Animal => play.Get<ZpAnimal>().picture.Art;

    /// <summary>Whether the child has found the egg, so that it shows the animal.</summary>
    bool IsHatched => Eggs.Any(egg => egg.picture.Art == Animal);

    [Fact]
    public void A_child_who_looks_passes_more_levels_in_a_minute_than_blind_taps()
    {
        var child = new SimulatedChild(play);
        var passedByLooking = PlayOneGame(() => TapRightEgg(child));
        Assert.InRange(passedByLooking, 20, 35);

        play.Wait(1);
        play.Tap("再玩一次").Wait(0.6f);
        var dice = new Dice(1);
        var passedByGuessing = PlayOneGame(() => play.Tap(dice.Pick(Eggs)).Wait(0.2f));
        Assert.InRange(passedByGuessing, 2, passedByLooking * 2 / 3);

        // Plays until the minute is over, and returns the number of levels on the result page.
        int PlayOneGame(Action act)
        {
            child.Play(70, act, until: () => play.Texts.Contains("再玩一次"));
            play.Wait(1);
            var result = play.Texts.First(text => text.StartsWith("通过了"));
            return int.Parse(result.Split(' ')[1]);
        }
    }

    [Fact]
    public void The_wrong_eggs_become_more_similar_to_the_right_one()
    {
        for (var level = 1; level <= 25; level++)
        {
            Assert.Contains($"第 {level} 关", play.Texts);
            var wrongEggs = Eggs.Where(egg => !egg.isCorrectEgg).Select(egg => egg.picture.Art).ToList();
            // Pink eggs belong to none of the animals, so they are the easiest to exclude.
            var expectedPinkEggs = level switch { <= 10 => 3, <= 20 => 2, _ => 0 };
            Assert.Equal(expectedPinkEggs, wrongEggs.Count(egg => egg == Friends.PinkEgg));
            Assert.DoesNotContain(RightEgg.picture.Art, wrongEggs);
            play.Tap(RightEgg).Wait(1.5f);
        }
    }

    /// <summary>An animal that always leans towards the same egg seems to point at the right one.</summary>
    [Fact]
    public void The_animal_looks_at_every_egg_in_each_round()
    {
        AssertLooksAtEveryEgg();
        play.Wait(60); // until the round is over
        play.Tap("再玩一次");
        AssertLooksAtEveryEgg();

        void AssertLooksAtEveryEgg()
        {
            const float glanceSeconds = 1.4f;
            var glances = new HashSet<Vector2>();
            for (var i = 0; i < Eggs.Length; i++)
            {
                play.Wait(glanceSeconds);
                var lean = play.Get<ZpAnimal>().picture.Node.LocalPosition2D;
                glances.Add(new(MathF.Sign(lean.X), MathF.Sign(lean.Y)));
            }
            Assert.Equal(Eggs.Length, glances.Count);
        }
    }

    [Fact]
    public void A_tap_on_the_nest_counts_for_its_egg()
    {
        var nest = play.World.Viewport.ScreenPositionOf(RightEgg.Node.FindChild("Nest")!);
        var lowerPartOfNest = nest - new Vector2(0, 55);
        play.Tap(lowerPartOfNest).Wait(0.5f);
        Assert.True(IsHatched);
    }

    [Fact]
    public void After_a_wrong_egg_the_right_one_counts_at_once()
    {
        const string errorMessage = "答错了！请重新选择";
        play.Tap(WrongEgg);
        Assert.Contains(errorMessage, play.Texts);
        play.Tap(RightEgg).Wait(0.5f);
        Assert.True(IsHatched);
        Assert.DoesNotContain(errorMessage, play.Texts);
    }

    [Fact]
    public void Wrong_taps_while_the_right_egg_hatches_delay_the_next_level_only_once()
    {
        play.Tap(RightEgg);
        var wrongEggs = Eggs.Where(egg => !egg.isCorrectEgg).ToArray();
        for (var tap = 0; tap < 6; tap++) play.Tap(wrongEggs[tap % wrongEggs.Length]).Wait(0.3f);
        Assert.Contains("第 2 关", play.Texts);
    }

    [Fact]
    public void A_wrong_tap_while_the_right_egg_hatches_doesnt_affect_the_next_level()
    {
        play.Tap(RightEgg).Wait(0.8f);
        play.Tap(WrongEgg).Wait(0.3f);
        // The wrong tap has started a pause, and the next level waits until it is over.
        Assert.Contains("第 1 关", play.Texts);
        play.Until(() => play.Texts.Contains("第 2 关"));
        Assert.False(Game.IsCoolingDown);
        var crossOnWrongEgg = play.World.FindNode("Verdict");
        Assert.Null(crossOnWrongEgg);
    }

    [Fact]
    public void A_tap_that_was_meant_for_the_previous_egg_is_no_mistake()
    {
        play.Tap(RightEgg).Until(() => play.Texts.Contains("第 2 关"));
        play.Wait(0.3f).Tap(WrongEgg);
        Assert.False(Game.IsCoolingDown);

        // By now, the child has seen the new eggs.
        play.Wait(0.5f).Tap(WrongEgg);
        Assert.True(Game.IsCoolingDown);
    }

    [Fact]
    public void Leaving_a_game_cancels_everything_that_was_due_in_it()
    {
        play.Tap(RightEgg); // The next level is due soon.
        play.Tap(Key.Escape);
        play.Tap("开始").Wait(0.5f);
        var animal = Animal;
        play.Wait(3);
        Assert.Equal(animal, Animal);
        Assert.Contains("第 1 关", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: TapRightEgg, Score: () => Level) { IsOver = () => !Game.IsPlaying };

    /// <summary>The level that the game shows, as in "第 3 关".</summary>
    int Level => int.Parse(Game.levelText.Text.Split(' ')[1]);

    void TapRightEgg(SimulatedChild child)
    {
        if (!IsHatched) child.Tap(RightEgg);
    }
}
