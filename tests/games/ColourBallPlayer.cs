using Whale.Runners.ColourBall;

namespace Whale.Tests.Games;

/// <summary>Swipes towards the ball in the next row that has the right colour.</summary>
sealed class ColourBallPlayer(Play play)
{
    JsGameManager Game => play.Get<JsGameManager>();
    JsPlayerController Ball => play.Get<JsPlayerController>();

    public void SwipeToOwnColour(SimulatedChild child)
    {
        if (child.IsBusy) return;
        var nextRow = FindNextRow(child.Reaction);
        var color = ColorBefore(rowZ: nextRow.Key);
        var goal = nextRow.First(target => target.ballColor == color);
        var offset = goal.Node.Position.X - JsTrackGenerator.lanePositions[Ball.currentLane];
        if (offset != 0) child.Tap(offset < 0 ? Key.Left : Key.Right);
    }

    /// <summary>Returns the next row of balls that the child can react to. The key is the row's z coordinate.</summary>
    IGrouping<float, JsTargetBall> FindNextRow(float reactionSeconds)
    {
        const float laneChangeSeconds = 0.1f; // After a swipe, the ball needs a moment to reach the other lane.
        // The ball waits while the guide hand is visible. Otherwise it rolls on before the child reacts.
        var isWaiting = Game.FrameDistance == 0;
        var reactionDistance = isWaiting ? 0 : Game.currentSpeed * (reactionSeconds + laneChangeSeconds);
        var firstZ = Ball.Node.Position.Z + reactionDistance;
        var targetsAhead = play.World.FindAll<JsTargetBall>().Where(target => target.Node.Position.Z > firstZ);
        return targetsAhead.GroupBy(target => target.Node.Position.Z).MinBy(row => row.Key)!;
    }

    /// <summary>Returns the colour that the child's ball will have at this row. A gate in front of the row changes it.</summary>
    Color ColorBefore(float rowZ)
    {
        var ballZ = Ball.Node.Position.Z;
        var gate = play.World.FindAll<JsPlatform>().Find(gate => gate.Node.Position.Z > ballZ && gate.Node.Position.Z < rowZ);
        return gate ? gate.platformColor : Ball.currentColor;
    }
}
