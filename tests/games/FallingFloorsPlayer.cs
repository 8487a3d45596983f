using Whale.Jumps.FallingFloors;

namespace Whale.Tests.Games;

/// <summary>Lets the panda walk off its floor, towards the next safe floor below.</summary>
sealed class FallingFloorsPlayer(Play play)
{
    NsPlayer Panda => play.Get<NsPlayer>();
    IEnumerable<NsPlatform> Floors => play.Get<NsPlatformGenerator>().Platforms;

    public void WalkOff(SimulatedChild child)
    {
        if (Floors.FirstOrDefault(IsUnderFeet) is not { } currentFloor) return;
        var nextFloor = Floors.Where(IsSafeBelow).MaxBy(floor => floor.Node.Position2D.Y);
        if (!nextFloor) return;

        var currentX = currentFloor.Node.Position2D.X;
        var side = MathF.Sign(nextFloor.Node.Position2D.X - currentX); // -1 for the left, 1 for the right
        const float stepBeyondEdge = 0.7f; // far enough for the panda to fall
        var targetX = currentX + side * (NsPlatform.Width / 2 + stepBeyondEdge);
        var distance = MathF.Abs(targetX - Panda.Node.Position2D.X);
        var key = side > 0 ? Key.Right : Key.Left;
        child.Tap(key, seconds: distance / Panda.moveSpeed);
    }

    bool IsUnderFeet(NsPlatform floor)
    {
        var standingHeight = (NsPlayer.Height + NsPlatform.Thickness) / 2;
        var standingPosition = floor.Node.Position2D + new Vector2(0, standingHeight); // of a panda on this floor
        var offset = standingPosition - Panda.Node.Position2D;
        return MathF.Abs(offset.Y) < 0.2f && MathF.Abs(offset.X) < NsPlatform.Width / 2 + 0.4f;
    }

    bool IsSafeBelow(NsPlatform floor)
    {
        var y = floor.Node.Position2D.Y;
        var isVisible = y > -5;
        var isBelow = y < Panda.Node.Position2D.Y - 1.5f;
        return floor is not NsDeadlyPlatform && isVisible && isBelow;
    }
}
