namespace Whale.Runners.BridgeRunner;

/// <summary>The sea far below the bridge, with islands and boats in summer and ice in winter. It follows the camera.</summary>
public sealed class Seascape : Drawable
{
    /// <summary>The sea level: the height of the water's surface. The bridge is at 0.</summary>
    public const float Level = -11;

    /// <summary>Width and depth of a cell. Each cell has an island, an iceberg, a boat or only waves.</summary>
    const float CellSize = 15;

    /// <summary>Number of cells that are drawn in each direction from the middle of the view.</summary>
    const int CellsToEachSide = 4;

    const int FlakeCount = 70;

    static readonly Material Shaded = new();
    static readonly Material Foam = new() { SelfIllumination = 1, Color = Color.White.WithAlpha(0.45f) };
    static readonly Material Water = new() { SelfIllumination = 1, HasFog = false };
    static readonly Material Snow = new() { SelfIllumination = 1 };
    static readonly Color SummerWater = Color.Hex("#4CB7EE");
    static readonly Color WinterWater = Color.Hex("#7DB6E0");

    public required Node Camera { get; init; }

    public bool IsWinter { get; set; }

    protected override void Draw(Painter painter)
    {
        // The point of the sea's surface at which the camera looks.
        var viewDirection = Vector3.Transform(Vector3.UnitZ, Camera.Rotation);
        var distanceToSea = (Level - Camera.Position.Y) / viewDirection.Y;
        var center = Camera.Position + viewDirection * distanceToSea;

        var surface = Matrix4x4.CreateScale(1500, 1, 1500) * Matrix4x4.CreateTranslation(center);
        painter.Draw(Mesh.Plane, Water, surface, IsWinter ? WinterWater : SummerWater);

        var middleColumn = (int)MathF.Floor(center.X / CellSize);
        var middleRow = (int)MathF.Floor(center.Z / CellSize);
        for (var column = middleColumn - CellsToEachSide; column <= middleColumn + CellsToEachSide; column++)
        {
            for (var row = middleRow - CellsToEachSide; row <= middleRow + CellsToEachSide; row++) DrawCell(painter, column, row);
        }
        if (IsWinter) DrawSnow(painter);
    }

    /// <summary>
    /// Draws one cell of the sea. Its objects depend only on the cell, so they are the same each time it comes into view.
    /// </summary>
    void DrawCell(Painter painter, int column, int row)
    {
        // Two numbers from 0 to 1 that look random.
        var hash = Dice.Hash(column, row);
        var otherHash = Dice.Hash(row, column + 5);
        var position = new Vector3((column + otherHash) * CellSize, Level, (row + hash) * CellSize);
        var rotation = Matrix4x4.CreateRotationY(hash * 6);
        var swayPhase = Time.Now * 1.2 + hash * 6;
        var swayOffset = MathF.Sin((float)swayPhase) * 0.15f;

        if (hash < 0.4f) DrawMesh(painter, IsWinter ? Props.Iceberg : Props.Island, Shaded, rotation, position);
        else if (hash < 0.55f) DrawMesh(painter, Props.Boat, Shaded, rotation, position + Vector3.UnitY * swayOffset);

        for (var wave = 1; wave < 4; wave++)
        {
            var offset = new Vector3(wave * 4.3f % 9 + swayOffset * 3, 0.05f, wave * 3.7f);
            DrawMesh(painter, Props.Wave, Foam, Matrix4x4.Identity, position + offset);
        }
    }

    static void DrawMesh(Painter painter, Mesh mesh, Material material, Matrix4x4 rotation, Vector3 position) =>
        painter.Draw(mesh, material, rotation * Matrix4x4.CreateTranslation(position));

    /// <summary>Draws snowflakes that fall in front of the camera, each in its own place.</summary>
    void DrawSnow(Painter painter)
    {
        for (var flake = 0; flake < FlakeCount; flake++)
        {
            // 0 at the top of the view, 1 at the bottom.
            var fallProgress = (float)((Time.Now * 0.12 + flake * 0.618) % 1);
            // These two fractions from 0 to 1 spread the flakes over the width and the depth of the view.
            var widthFraction = flake * 0.37f % 1;
            var depthFraction = flake * 0.71f % 1;
            var x = (widthFraction - 0.5f) * 30 + MathF.Sin(fallProgress * 9 + flake);
            var y = (0.5f - fallProgress) * 18;
            var z = 14 + depthFraction * 14;
            var position = Vector3.Transform(new Vector3(x, y, z), Camera.LocalToWorld);
            painter.Draw(Mesh.LowPolySphere, Snow, Matrix4x4.CreateScale(0.16f) * Matrix4x4.CreateTranslation(position));
        }
    }
}
