using Whale.LinePuzzles.PairLinking;

namespace Whale.Tests.Games;

/// <summary>Finds paths between the animals, and leads them along these paths as a child would.</summary>
sealed class PairLinkingPlayer(Play play)
{
    const float StepLength = 0.5f;

    // Distances between a path and other animals, as multiples of the animal's size.
    const float MinDistance = 1.15f;
    const float ComfortableDistance = 2;

    /// <summary>
    /// Positions to which the simulated child still has to move the finger, one for each call of <see cref="LeadAnimals"/>. Null lifts the
    /// finger.
    /// </summary>
    readonly Queue<Vector2?> plannedPositions = [];

    sqsGameManager Game => play.Get<sqsGameManager>();

    /// <summary>The animals that are still looking for their twins.</summary>
    public sqsPattern[] Animals => [.. play.World.FindAll<sqsPattern>().Where(animal => !animal.isConnected)];

    sqsPattern TwinOf(sqsPattern animal) => Animals.Single(other => other != animal && other.patternType == animal.patternType);

    /// <summary>
    /// Moves the finger slowly and slightly off the intended path, as a child does. Then pauses, so that the animal can start to move.
    /// </summary>
    public void LeadAnimals(SimulatedChild child)
    {
        if (!Game.IsPlaying) plannedPositions.Clear();
        else if (plannedPositions.Count == 0) PlanPath();

        // A child who doesn't call Hold lifts the finger.
        if (!plannedPositions.TryDequeue(out var position) || position == null) return;
        var slip = new Vector2(0.2f, -0.15f);
        child.Hold(ScreenPositionOf(position.Value + slip));
    }

    void PlanPath()
    {
        const int callsPerPause = 10;
        if (Array.Find(Animals, Game.CanDraw) is not { } animal) return;
        foreach (var position in FindPath(animal)) plannedPositions.Enqueue(position);
        for (var i = 0; i < callsPerPause; i++) plannedPositions.Enqueue(null);
    }

    public Vector2 ScreenPositionOf(Vector2 position) => play.World.Viewport.WorldToScreen(new(position, 0));

    // ---- Finding a path ----

    /// <summary>Finds a short path from an animal to its twin, around all other animals. Uses Dijkstra's algorithm.</summary>
    public List<Vector2> FindPath(sqsPattern animal)
    {
        var goal = TwinOf(animal).Node.Position2D;
        var strangers = Game.StrangersOf(animal).ToArray();
        var animalSize = animal.Node.LocalScale.X;
        var paths = new PriorityQueue<List<Vector2>, float>();
        paths.Enqueue([animal.Node.Position2D], priority: 0);
        var visitedAreas = new HashSet<(int, int)>();
        while (paths.TryDequeue(out var path, out var cost))
        {
            var end = path[^1];
            if (Vector2.Distance(end, goal) < StepLength) return [.. path, goal];
            if (!visitedAreas.Add(AreaOf(end))) continue;
            foreach (var next in NeighboursOf(end).Where(IsVisible))
            {
                var distance = DistanceTo(strangers, next) / animalSize;
                if (distance <= MinDistance) continue;
                var closenessPenalty = MathF.Max(0, ComfortableDistance - distance);
                paths.Enqueue([.. path, next], cost + StepLength + closenessPenalty);
            }
        }
        throw new InvalidOperationException("No free path leads to the matching animal.");
    }

    /// <summary>Returns the small square in which a position lies. Positions in the same square count as the same one.</summary>
    static (int, int) AreaOf(Vector2 position)
    {
        const float areaSize = StepLength / 2;
        return ((int)MathF.Round(position.X / areaSize), (int)MathF.Round(position.Y / areaSize));
    }

    /// <summary>Returns the positions that are one step away, in eight directions.</summary>
    static IEnumerable<Vector2> NeighboursOf(Vector2 position)
    {
        const int directions = 8;
        for (var i = 0; i < directions; i++)
        {
            var angle = MathF.Tau * i / directions;
            yield return position + StepLength * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        }
    }

    static bool IsVisible(Vector2 position) => MathF.Abs(position.X) <= 8.5f && MathF.Abs(position.Y) <= 4.7f;

    /// <summary>Returns the distance to the nearest of these animals, or infinity if there are none.</summary>
    static float DistanceTo(sqsPattern[] animals, Vector2 position)
    {
        var distances = animals.Select(animal => Vector2.Distance(position, animal.Node.Position2D));
        return distances.Append(float.PositiveInfinity).Min();
    }
}
