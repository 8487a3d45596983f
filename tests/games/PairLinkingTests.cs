using Whale.LinePuzzles.PairLinking;

namespace Whale.Tests.Games;

public class PairLinkingTests
{
    readonly Play play = Play.Open(new PairLinkingScene());

    sqsPattern[] Animals => [.. play.World.FindAll<sqsPattern>().Where(animal => !animal.isConnected)];

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), Lead, () => Game.currentLevel);

    sqsGameManager Game => play.Get<sqsGameManager>();

    readonly Queue<Vector2?> plan = [];

    /// <summary>
    /// Moves the finger slowly and slightly off the intended path, as a child does. Then pauses, so that the animal can start to move.
    /// </summary>
    void Lead(SimulatedChild child)
    {
        const int rest = 10;
        var slip = new Vector2(0.2f, -0.15f);
        if (!Game.IsPlaying) plan.Clear();
        else if (plan.Count == 0 && Array.Find(Animals, Game.CanDraw) is { } animal)
            foreach (var point in FindPath(animal, Twin(animal)).Select(position => (Vector2?)position).Concat(new Vector2?[rest])) plan.Enqueue(point);
        if (plan.TryDequeue(out var next) && next is { } goal) child.Hold(OnScreen(goal + slip));
    }

    [Fact]
    public void A_child_wins_level_after_level_and_each_adds_a_kind_of_animal()
    {
        play.Tap("开始");
        foreach (var (level, kinds) in ((int, int)[])[(1, 3), (2, 4), (3, 5), (4, 6), (5, 7), (6, 8), (15, 8)])
        {
            if (level == 15) play.Get<sqsGameManager>().StartLevel(level);
            Assert.Contains($"第 {level} 关\n动物类型：{kinds} 种", play.Texts);
            play.Wait(1);
            Assert.Equal(kinds * 2, Animals.Length);
            var child = new SimulatedChild(play);
            play.Until(() => play.Texts.Contains("都牵手了！"), () =>
            {
                if (play.Texts.Contains("再试一次")) play.Tap("再试一次").Wait(1);
                child.Play(150, () => Lead(child), until: () => !Game.IsPlaying);
                play.Wait(2);
            });
            play.Tap("下一关");
        }
    }

    [Fact]
    public void A_child_who_bumps_into_another_animal_repeats_the_level()
    {
        play.Tap("开始").Wait(1);
        play.Until(() => play.Texts.Contains("撞到别的小动物了！"), () =>
        {
            var animal = Animals[0];
            var stranger = Animals.First(other => other.patternType != animal.patternType);
            Draw(animal, [At(stranger), At(Twin(animal))]);
            play.Wait(6);
        });
        play.Down(Animals[0]).MoveTo(new(900, 500)).Up().Tap("再试一次").Wait(1);
        Assert.Equal(6, Animals.Length);
        Assert.Contains("第 1 关\n动物类型：3 种", play.Texts);
    }

    [Fact]
    public void A_path_to_nobody_or_to_a_stranger_is_discarded()
    {
        play.Tap("开始").Wait(1);
        var animal = Animals[0];
        var home = At(animal);
        Draw(animal, [home + new Vector2(1.4f, 0)]);
        Draw(animal, [At(Animals[^1])]);
        play.Wait(1);
        Assert.Equal(home, At(animal));
    }

    [Fact]
    public void Two_animals_can_run_at_the_same_time()
    {
        play.Tap("开始").Wait(1);
        var first = Animals[0];
        var second = Animals[^1];
        Draw(first, FindPath(first, Twin(first)));
        Draw(second, FindPath(second, Twin(second)));
        Assert.True(first.isMoving);
        Assert.True(second.isMoving);

        play.Wait(6);
        Assert.Equal(2, Animals.Length);
    }

    static Vector2 At(sqsPattern animal) => animal.Node.Position2D;

    sqsPattern Twin(sqsPattern animal) => Animals.Single(other => other != animal && other.patternType == animal.patternType);

    void Draw(sqsPattern animal, IEnumerable<Vector2> path)
    {
        play.Down(animal);
        foreach (var position in path) play.MoveTo(OnScreen(position));
        play.Up();
    }

    Vector2 OnScreen(Vector2 position) => play.World.Pointer.WorldToScreen(new(position, 0));

    /// <summary>Finds a path from an animal to the matching one, around all other animals. Each step is half a world unit long.</summary>
    List<Vector2> FindPath(sqsPattern animal, sqsPattern twin)
    {
        const float step = 0.5f;
        var strangers = Game.Strangers(animal).ToArray();
        var paths = new PriorityQueue<List<Vector2>, float>([([At(animal)], 0)]);
        var seen = new HashSet<(int, int)>();
        while (paths.TryDequeue(out var path, out var length))
        {
            var last = path[^1];
            if (Vector2.Distance(last, At(twin)) < step) return [.. path, At(twin)];
            if (!seen.Add(((int)MathF.Round(last.X / step * 2), (int)MathF.Round(last.Y / step * 2)))) continue;
            for (var angle = 0f; angle < MathF.Tau - 0.1f; angle += MathF.Tau / 8)
            {
                var next = last + step * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
                if (MathF.Abs(next.X) > 8.5f || MathF.Abs(next.Y) > 4.7f) continue;
                var room = strangers.Select(other => Vector2.Distance(next, At(other)) / animal.Node.LocalScale.X).Append(9).Min();
                if (room > 1.15f) paths.Enqueue([.. path, next], length + step + MathF.Max(0, 2 - room));
            }
        }
        throw new InvalidOperationException("No free path leads to the matching animal.");
    }
}
