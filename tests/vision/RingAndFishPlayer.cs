using Whale.Vision.RingAndFish;

namespace Whale.Tests.Vision;

/// <summary>Catches fish as a child would: drags the ring to the nearest fish, and then follows that fish until it is caught.</summary>
sealed class RingAndFishPlayer(Play play)
{
    /// <summary>The fish that the child is trying to catch.</summary>
    jhtyFish? chosenFish;

    public void Catch(SimulatedChild child)
    {
        if (!chosenFish) chosenFish = NearestFish();
        if (chosenFish) child.Hold(FingerPositionFor(chosenFish, child.Reaction));
    }

    jhtyFish? NearestFish()
    {
        var ring = play.Get<jhtyGameManager>().ring.Node;
        return play.World.FindAll<jhtyFish>().MinBy(fish => Vector2.Distance(fish.Node.Position2D, ring.Position2D));
    }

    /// <summary>
    /// Returns the screen position to which the child moves the finger. The child aims a little ahead of the fish, but doesn't fully make
    /// up for the reaction time.
    /// </summary>
    static Vector2 FingerPositionFor(jhtyFish fish, float reactionSeconds)
    {
        var aheadSeconds = reactionSeconds / 2;
        var aheadOffset = new Vector2(fish.Velocity * aheadSeconds, 0);
        var screenCenter = Screen.Size / 2; // The position of a fish is relative to it.
        return screenCenter + (fish.Node.Position2D + aheadOffset);
    }
}
