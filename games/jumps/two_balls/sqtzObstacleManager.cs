namespace Whale.Jumps.TwoBalls;

/// <summary>
/// Brings the obstacles one after another: the gates first, then rounds through most of the moving kinds in any order, each ending with
/// the easiest. What moves is slow at first.
/// </summary>
public sealed class sqtzObstacleManager : Component
{
    const float slowestPace = 0.6f, fastestPace = 1.6f, paceByObstacle = 0.025f;

    public sqtzPlayerController player;

    readonly int[] indexList = [.. Enumerable.Range(0, Obstacles.Moving.Length)];
    int count, position;

    /// <summary>How many the child has ever passed since the game was opened.</summary>
    int passed;

    /// <summary>Only the first gate stands there.</summary>
    public void Prepare()
    {
        foreach (var old in Node.Children) old.Destroy();
        passed = Math.Max(passed, count - 2);
        Random.Shuffle(indexList);
        (count, position) = (0, 0);
        Spawn(sqtzPlayerController.StartPlace.Y - 5);
    }

    public void Spawn(float height)
    {
        var moving = count++ - Obstacles.Gates.Length;
        var template = moving < 0 ? Obstacles.Gates[^-moving] : Obstacles.Moving[GetIndexOfObstacleList()];
        var node = template.MakeHidden(Node, new(0, height, 0));
        var pace = MathF.Min(slowestPace + moving * paceByObstacle, fastestPace);
        foreach (var part in node.GetAll<sqtzMoveObstacle>()) part.moveSpeed *= pace;
        foreach (var part in node.GetAll<sqtzRotateObstacle>()) part.angularSpeed *= pace;
        node.Add(new sqtzObstacleController { Manager = this });
        // The second one is the first that takes a tap.
        if (count is 2 or 3 && count > passed) node.Add(new PatientGate { Balls = player });
        node.Show();
    }

    int GetIndexOfObstacleList()
    {
        if (++position < indexList.Length) return indexList[position];
        position = 0;
        Random.Shuffle(indexList);
        return 0;
    }
}
