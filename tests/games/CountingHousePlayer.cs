using Whale.PlacementPuzzles.CountingHouse;

namespace Whale.Tests.Games;

/// <summary>Watches the figures that enter and leave the house, and counts those inside.</summary>
sealed class CountingHousePlayer(Play play)
{
    public const string Question = "房子里有几个小伙伴？";

    /// <summary>Figures that appear further to the left than this come from outside. All others come out of the house.</summary>
    const float ArrivalX = -8;

    /// <summary>Each figure that is visible at all is visible for at least this many frames, so that a child can count it.</summary>
    const int MinVisibleFrames = 25;

    IEnumerable<Node> Figures => play.Get<Y_CharacterController>().Node.Children;

    /// <summary>Watches until the child has seen the question. Returns how many figures are inside at the end.</summary>
    public int CountFigures()
    {
        // The first figures stand where the house will appear, and then go into it.
        var visibleFrames = Figures.ToDictionary(figure => figure, _ => 0);
        var count = visibleFrames.Count;
        play.Until(() => play.Texts.Contains(Question), WatchOneFrame);
        Assert.Empty(Figures); // Nobody is still on the way.
        Assert.DoesNotContain(visibleFrames.Values, frames => frames is > 0 and < MinVisibleFrames);
        play.Wait(Game.UsualReaction);
        return count;

        void WatchOneFrame()
        {
            foreach (var figure in Figures)
            {
                var isNew = visibleFrames.TryAdd(figure, 0);
                var comesFromOutside = figure.Position2D.X < ArrivalX;
                if (isNew) count += comesFromOutside ? 1 : -1;
                if (IsVisible(figure.Position2D)) visibleFrames[figure]++;
            }
            play.Frames(1);
        }
    }

    /// <summary>Returns whether a figure at this position is neither behind the house nor off-screen.</summary>
    static bool IsVisible(Vector2 position)
    {
        var isOnScreen = MathF.Abs(position.X) < 11 && MathF.Abs(position.Y) < 5;
        var isBehindHouse = MathF.Abs(position.X) <= 2.7f && position.Y is >= -1 and <= 4.5f;
        return isOnScreen && !isBehindHouse;
    }
}
