using Whale.LinePuzzles.PairLinking;

namespace Whale.Tests.Games;

public class PairLinkingTests
{
    readonly Play play = Play.Open(new PairLinkingScene());

    /// <summary>
    /// Positions to which the simulated child still has to move the finger, one for each call of <see cref="LeadAnimals"/>. Null lifts the
    /// finger.
    /// </summary>
    readonly Queue<Vector2?> plannedPositions = [];

    sqsGameManager Game => play.Get<sqsGameManager>();

    /// <summary>The animals that are still looking for their twins.</summary>
    sqsPattern[] Animals => [.. play.World.FindAll<sqsPattern>().Where(animal => !animal.isConnected)];

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: LeadAnimals, Score: () => Game.currentLevel);

    /// <summary>
    /// Moves the finger slowly and slightly off the intended path, as a child does. Then pauses, so that the animal can start to move.
    /// </summary>
    void LeadAnimals(SimulatedChild child)
    {
        var slip = new Vector2(0.2f, -0.15f);
        if (!Game.IsPlaying) plannedPositions.Clear();
        else if (plannedPositions.Count == 0) PlanPath();
        // In a step without a call of Hold, the child lifts the finger.
        if (plannedPositions.TryDequeue(out var next) && next is { } position) child.Hold(ScreenPositionOf(position + slip));
    }

    void PlanPath()
    {
        const int callsPerPause = 10;
        if (Array.Find(Animals, Game.CanDraw) is not { } animal) return;
        foreach (var position in FindPath(animal)) plannedPositions.Enqueue(position);
        for (var i = 0; i < callsPerPause; i++) plannedPositions.Enqueue(null);
    }

    [Fact]
    public void A_child_wins_level_after_level_and_each_adds_a_kind_of_animal()
    {
        play.Tap("开始");
        for (var level = 1; level <= 6; level++)
        {
            WinLevel(level, kinds: level + 2);
            play.Tap("下一关");
        }

        // There are never more than eight kinds.
        Game.StartLevel(15);
        WinLevel(15, kinds: 8);
    }

    void WinLevel(int level, int kinds)
    {
        Assert.Contains($"第 {level} 关\n动物类型：{kinds} 种", play.Texts);
        play.Wait(1);
        Assert.Equal(kinds * 2, Animals.Length);
        var child = new SimulatedChild(play);
        play.Until(() => play.Texts.Contains("都牵手了！"), () =>
        {
            if (play.Texts.Contains("再试一次")) play.Tap("再试一次").Wait(1);
            child.Play(150, () => LeadAnimals(child), until: () => !Game.IsPlaying);
            play.Wait(2);
        });
    }

    [Fact]
    public void A_child_who_bumps_into_another_animal_repeats_the_level()
    {
        play.Tap("开始").Wait(1);
        var animal = Animals[0];
        var stranger = Animals.First(other => other.patternType != animal.patternType);
        Draw(animal, [PositionOf(stranger), PositionOf(TwinOf(animal))]);
        play.Wait(6);
        Assert.Contains("撞到别的小动物了！", play.Texts);

        // Animals behind the result page can't be moved.
        play.Down(Animals[0]).MoveTo(new(900, 500)).Up();
        play.Tap("再试一次").Wait(1);
        Assert.Equal(6, Animals.Length);
        Assert.Contains("第 1 关\n动物类型：3 种", play.Texts);
    }

    [Fact]
    public void A_path_to_nobody_or_to_a_stranger_is_discarded()
    {
        play.Tap("开始").Wait(1);
        var animal = Animals[0];
        var initialPosition = PositionOf(animal);
        Draw(animal, [initialPosition + new Vector2(1.4f, 0)]);
        var stranger = Animals[^1]; // The twin is Animals[1].
        Draw(animal, [PositionOf(stranger)]);
        play.Wait(1);
        Assert.Equal(initialPosition, PositionOf(animal));
    }

    [Fact]
    public void Two_animals_can_run_at_the_same_time()
    {
        play.Tap("开始").Wait(1);
        var first = Animals[0];
        var second = Animals[^1];
        Draw(first, FindPath(first));
        Draw(second, FindPath(second));
        Assert.True(first.isMoving);
        Assert.True(second.isMoving);

        play.Wait(6);
        Assert.Equal(2, Animals.Length);
    }

    static Vector2 PositionOf(sqsPattern animal) => animal.Node.Position2D;

    sqsPattern TwinOf(sqsPattern animal) => Animals.Single(other => other != animal && other.patternType == animal.patternType);

    /// <summary>Draws a path from an animal through these positions.</summary>
    void Draw(sqsPattern animal, IEnumerable<Vector2> positions)
    {
        play.Down(animal);
        foreach (var position in positions) play.MoveTo(ScreenPositionOf(position));
        play.Up();
    }

    Vector2 ScreenPositionOf(Vector2 position) => play.World.Pointer.WorldToScreen(new(position, 0));

    /// <summary>
    /// Finds a short path from an animal to its twin, around all other animals. Each step is half a world unit long, in one of eight
    /// directions.
    /// </summary>
    List<Vector2> FindPath(sqsPattern animal)
    {
        const float stepLength = 0.5f;
        const int directions = 8;

        // Distances from other animals, as multiples of the animal's size.
        const float minDistance = 1.15f;
        const float comfortableDistance = 2;

        var goal = PositionOf(TwinOf(animal));
        var strangers = Game.StrangersOf(animal).ToArray();
        var paths = new PriorityQueue<List<Vector2>, float>();
        paths.Enqueue([PositionOf(animal)], priority: 0);
        var visitedAreas = new HashSet<(int, int)>();
        while (paths.TryDequeue(out var path, out var cost))
        {
            var end = path[^1];
            if (Vector2.Distance(end, goal) < stepLength) return [.. path, goal];
            if (!visitedAreas.Add(AreaOf(end))) continue;
            for (var i = 0; i < directions; i++)
            {
                var angle = MathF.Tau * i / directions;
                var next = end + stepLength * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
                var distance = DistanceFromStrangers(next);
                if (!IsVisible(next) || distance <= minDistance) continue;
                var closenessPenalty = MathF.Max(0, comfortableDistance - distance);
                paths.Enqueue([.. path, next], cost + stepLength + closenessPenalty);
            }
        }
        throw new InvalidOperationException("No free path leads to the matching animal.");

        static (int, int) AreaOf(Vector2 position)
        {
            const float areaSize = stepLength / 2;
            return ((int)MathF.Round(position.X / areaSize), (int)MathF.Round(position.Y / areaSize));
        }

        static bool IsVisible(Vector2 position) => MathF.Abs(position.X) <= 8.5f && MathF.Abs(position.Y) <= 4.7f;

        float DistanceFromStrangers(Vector2 position)
        {
            var distances = strangers.Select(other => Vector2.Distance(position, PositionOf(other)) / animal.Node.LocalScale.X);
            return distances.Append(float.PositiveInfinity).Min();
        }
    }
}
