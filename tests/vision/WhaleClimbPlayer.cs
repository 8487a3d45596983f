using Whale.Vision.WhaleClimb;

namespace Whale.Tests.Vision;

/// <summary>Steers the whale as a child would: moves it step by step until it is below the gap of the next visible floor.</summary>
sealed class WhaleClimbPlayer(Play play)
{
    /// <summary>Height of the upper edge of the screen above its centre, in world units.</summary>
    const float TopOfScreenY = 5;

    /// <summary>A floor that is this far below the centre of the whale can't touch a whale of normal size any more.</summary>
    const float PassedDistance = 1.5f;

    /// <summary>
    /// The child stops tapping as soon as the whale is this close to the middle of the gap. The last step is then still in progress. A
    /// child who waited for its end would tap once too often.
    /// </summary>
    const float MaxDistanceFromGap = 1.5f;

    Vector3 WhalePosition => play.Get<jhcccWhale>().Node.Position;

    public void SteerToNextGap(SimulatedChild child)
    {
        if (NextFloor() is not { } floor) return;
        var whaleToGap = floor.gapX - WhalePosition.X;
        if (whaleToGap < -MaxDistanceFromGap) child.Tap(Key.Left);
        else if (whaleToGap > MaxDistanceFromGap) child.Tap(Key.Right);
    }

    /// <summary>Returns the lowest visible floor that the whale hasn't passed yet.</summary>
    jhcccObstacle? NextFloor()
    {
        var lowestY = WhalePosition.Y - PassedDistance;
        var floorsAhead = play.World.FindAll<jhcccObstacle>()
            .FindAll(floor => floor.Node.Position.Y > lowestY && floor.Node.Position.Y < TopOfScreenY);
        return floorsAhead.MinBy(floor => floor.Node.Position.Y);
    }
}
