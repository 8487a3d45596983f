using Whale.TapGames.TowerStacking;

namespace Whale.Tests.Games;

/// <summary>Plays TowerStacking like a child who builds each floor from two pillars and a platform.</summary>
sealed class TowerStackingPlayer(Play play)
{
    const int PiecesPerFloor = 3;

    /// <summary>Distance from the middle of a floor to each of its pillars.</summary>
    const float PillarDistance = 1.6f;

    /// <summary>Horizontal distance to its goal at which the child drops a piece.</summary>
    const float Tolerance = 0.3f;

    /// <summary>The child looks at the screen this often.</summary>
    const float SecondsBetweenLooks = 0.1f;

    /// <summary>Horizontal position of the current piece when the child last looked, or null if there was no piece.</summary>
    float? lastX;

    BaGameManager Game => play.Get<BaGameManager>();

    /// <summary>The piece that slides above the tower, or null. Only this piece has a line that shows its way down.</summary>
    public Node? CurrentPiece => Game.Node.Children.FirstOrDefault(piece => piece.FindChild("Way down"));

    /// <summary>Drops the current piece if it will be above its goal by the time the child has reacted.</summary>
    public void Place(SimulatedChild child)
    {
        var piece = CurrentPiece;
        var previousX = lastX;
        lastX = piece ? piece.Position2D.X : null;
        // The child has to see a piece twice to know its speed.
        if (!piece || previousX == null) return;

        var x = piece.Position2D.X;
        var speed = (x - previousX.Value) / SecondsBetweenLooks;
        var xAfterReaction = x + speed * child.Reaction;
        var distance = MathF.Abs(xAfterReaction - GoalX(piece));
        if (distance < Tolerance) child.Tap(Key.Space);
    }

    /// <summary>Drops the next piece exactly above its goal.</summary>
    /// <param name="offset">Horizontal distance from the goal, for a piece that the child drops in a wrong place.</param>
    public void PlaceExactly(float offset = 0)
    {
        play.Until(() => CurrentPiece);
        var piece = CurrentPiece!;
        piece.Position2D = piece.Position2D with { X = GoalX(piece) + offset };
        play.Tap(Key.Space);
    }

    /// <summary>Returns the horizontal position at which the child wants to drop a piece.</summary>
    float GoalX(Node piece)
    {
        var droppedPieces = Game.Node.Children.Where(other => other != piece).ToList();
        // The pieces of an unfinished floor are all pillars, because the platform comes last.
        var pillarCount = droppedPieces.Count % PiecesPerFloor;
        if (pillarCount == 2)
        {
            // A platform belongs in the middle between the two pillars.
            return (droppedPieces[^1].Position2D.X + droppedPieces[^2].Position2D.X) / 2;
        }

        var platformBelow = droppedPieces.LastOrDefault(other => other.Name == "Platform");
        var towerX = platformBelow ? platformBelow.Position2D.X : 0;
        return pillarCount == 0 ? towerX - PillarDistance : towerX + PillarDistance;
    }
}
