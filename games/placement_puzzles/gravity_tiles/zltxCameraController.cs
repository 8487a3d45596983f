namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Shows the whole level, turned so that the pull points down.</summary>
public sealed class zltxCameraController : Component
{
    public const float TurnSeconds = 0.35f;

    const float Margin = 0.3f;

    public Camera cam;

    public void SetTarget(Level level)
    {
        var cells = level.Tiles.Select(tile => new Vector2(tile.Cell.X, tile.Cell.Y)).ToList();
        var (min, max) = (cells.Aggregate(Vector2.Min), cells.Aggregate(Vector2.Max));
        Node.Position2D = (min + max) / 2;
        cam.HalfHeight = (MathF.Max(max.X - min.X, max.Y - min.Y) + 1) / 2 + Margin;
    }

    public void Turn(Cell pull)
    {
        var angle = MathF.Atan2(pull.Y, pull.X) * Angles.Degrees + 90;
        var way = Angles.Wrap(angle - Node.Angle + 180) - 180;
        Node.StopTweens();
        Node.TurnTo(Node.Angle + way, TurnSeconds).Ease(Ease.InOut);
    }
}
