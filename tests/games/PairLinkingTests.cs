using Whale.LinePuzzles.PairLinking;

namespace Whale.Tests.Games;

public class PairLinkingTests
{
    readonly Play play = Play.Open(new PairLinkingScene()).Tap("开始");
    readonly PairLinkingPlayer player;

    public PairLinkingTests() => player = new(play);

    sqsGameManager Game => play.Get<sqsGameManager>();

    /// <summary>The animals that are still looking for their twins. At the start of a level, twins are neighbours in this list.</summary>
    sqsPattern[] Animals => player.Animals;

    [Fact]
    public void A_child_wins_level_after_level_and_each_adds_a_kind_of_animal()
    {
        for (var level = 1; level <= 6; level++)
        {
            WinLevel(level, expectedKinds: level + 2);
            play.Tap("下一关");
        }

        // There are never more than eight kinds.
        Game.StartLevel(15);
        WinLevel(15, expectedKinds: 8);
    }

    void WinLevel(int level, int expectedKinds)
    {
        Assert.Contains($"第 {level} 关\n动物类型：{expectedKinds} 种", play.Texts);
        play.Wait(1);
        Assert.Equal(expectedKinds * 2, Animals.Length);
        var child = new SimulatedChild(play);
        play.Until(() => play.Texts.Contains("都牵手了！"), act: TryLevel);

        void TryLevel()
        {
            var hasFailed = play.Texts.Contains("再试一次");
            if (hasFailed) play.Tap("再试一次").Wait(1);
            child.Play(150, () => player.LeadAnimals(child), until: () => !Game.IsPlaying);
            play.Wait(2);
        }
    }

    [Fact]
    public void A_child_who_bumps_into_another_animal_repeats_the_level()
    {
        play.Wait(1);
        var animal = Animals[0];
        var twin = Animals[1];
        var stranger = Animals[2];
        stranger.Node.Position2D = (PositionOf(animal) + PositionOf(twin)) / 2;
        Draw(animal, PositionOf(twin));
        play.Wait(6);
        Assert.Contains("撞到别的小动物了！", play.Texts);

        // Animals behind the result page can't be moved.
        Draw(animal, PositionOf(twin));
        Assert.False(animal.isMoving);

        play.Tap("再试一次").Wait(1);
        Assert.Equal(6, Animals.Length);
        Assert.Contains("第 1 关\n动物类型：3 种", play.Texts);
    }

    [Fact]
    public void A_path_to_nobody_or_to_a_stranger_is_discarded()
    {
        play.Wait(1);
        var animal = Animals[0];
        var stranger = Animals[^1];
        // No other animal may lie on the two paths.
        foreach (var other in Animals) other.Node.Position2D = new(-6, 3);
        animal.Node.Position2D = default;
        stranger.Node.Position2D = new(4, 0);
        var initialPosition = PositionOf(animal);
        var freePosition = initialPosition + new Vector2(1.4f, 0);
        Draw(animal, freePosition);
        Draw(animal, PositionOf(stranger));
        play.Wait(1);
        Assert.Equal(initialPosition, PositionOf(animal));
    }

    [Fact]
    public void Two_animals_can_run_at_the_same_time()
    {
        play.Wait(1);
        var first = Animals[0];
        var second = Animals[^1];
        Draw(first, [.. player.FindPath(first)]);
        Draw(second, [.. player.FindPath(second)]);
        Assert.True(first.isMoving);
        Assert.True(second.isMoving);

        play.Wait(6);
        Assert.Equal(2, Animals.Length); // Two of the three pairs have met.
    }

    /// <summary>When two animals have met, one of them dances on a flower. Other paths may lead over its petals.</summary>
    [Fact]
    public void A_path_stays_visible_above_the_flower_of_a_pair_that_has_met()
    {
        play.Wait(1);
        var animals = Animals;
        LineUp(animals);
        var dancer = animals[^1];
        Draw(animals[^2], PositionOf(dancer));
        play.Until(() => dancer.isConnected).Wait(1);

        // The path leads over all other animals and then down to the flower.
        var up = new Vector2(0, 3);
        var petals = PositionOf(dancer) + new Vector2(0, 1.1f);
        play.Down(animals[0]);
        play.MoveTo(player.ScreenPositionOf(PositionOf(animals[0]) + up));
        play.MoveTo(player.ScreenPositionOf(PositionOf(dancer) + up));
        play.MoveTo(player.ScreenPositionOf(PositionOf(dancer)));

        var pathColor = Theme.Purple;
        var point = player.ScreenPositionOf(petals);
        var rowFromTop = Screen.Height - point.Y;
        Assert.Equal(pathColor, play.Screenshot()[(int)point.X, (int)rowFromTop]);
    }

    /// <summary>Puts the animals next to each other, from left to right.</summary>
    static void LineUp(sqsPattern[] animals)
    {
        const float spacing = 2.8f;
        var x = -7f;
        foreach (var animal in animals)
        {
            animal.Node.Position2D = new(x, 0);
            x += spacing;
        }
    }

    static Vector2 PositionOf(sqsPattern animal) => animal.Node.Position2D;

    /// <summary>Draws a path from an animal through these positions.</summary>
    void Draw(sqsPattern animal, params Vector2[] positions)
    {
        play.Down(animal);
        foreach (var position in positions) play.MoveTo(player.ScreenPositionOf(position));
        play.Up();
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Wait(1);
        return new(play, Act: player.LeadAnimals, Score: () => Game.currentLevel);
    }
}
