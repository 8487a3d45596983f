namespace Whale.Runners.TrunkRunner;

/// <summary>
/// Hills, trees and houses along a river, far below the tree trunk on which the animal runs. The valley follows the camera.
/// </summary>
public sealed class Valley : Drawable
{
    /// <summary>Height of the valley's ground. The tree trunk is at 0.</summary>
    const float GroundY = -9;

    /// <summary>Width and depth of a cell. Each cell has one hill, except in the river.</summary>
    const float CellSize = 9.5f;

    /// <summary>Depth of the part of the valley that is drawn.</summary>
    const float VisibleDepth = 57;

    /// <summary>Minimum distance from a hill to the middle of the river.</summary>
    const float RiverDistance = 7.5f;

    static readonly Material Shaded = new();
    static readonly Material Ground = new() { SelfIllumination = 1 };

    public required Camera Camera { get; init; }

    public Season Season
    {
        get;
        set
        {
            field = value;
            Camera.Background = value.Haze;
        }
    } = Season.All[0]; // until the game picks one

    protected override void Draw(Painter painter)
    {
        var cameraPosition = Camera.Node.Position;
        DrawMesh(painter, Mesh.Plane, Ground, Matrix4x4.CreateScale(300, 1, 300), cameraPosition with { Y = GroundY }, Season.Ground);
        DrawRiver(painter, cameraPosition.X);

        var middleColumn = (int)MathF.Floor(cameraPosition.X / CellSize);
        for (var row = 0; row * CellSize < VisibleDepth; row++)
        {
            // Distant rows need more cells to fill the screen.
            var halfWidth = 15 + row * CellSize * 0.55f;
            var cellsToEachSide = (int)MathF.Ceiling(halfWidth / CellSize);
            for (var column = middleColumn - cellsToEachSide; column <= middleColumn + cellsToEachSide; column++)
            {
                // The first row is nearer to the camera than the tree trunk.
                DrawCell(painter, column, row - 1);
            }
        }
    }

    static void DrawRiver(Painter painter, float cameraX)
    {
        var middlePart = MathF.Floor(cameraX / Props.RiverLength);
        for (var part = middlePart - 2; part <= middlePart + 2; part++)
        {
            var position = new Vector3(part * Props.RiverLength, GroundY + 0.02f, 0);
            DrawMesh(painter, Props.River, Ground, Matrix4x4.Identity, position, Color.White);
        }
    }

    /// <summary>Draws a hill with a house, a tree or nothing on it. All of it depends only on the cell.</summary>
    void DrawCell(Painter painter, int column, int row)
    {
        var randomValue = Dice.Hash(column, row);
        var otherRandomValue = Dice.Hash(row, column + 5); // Other arguments make it independent of the first value.
        var position = new Vector3((column + otherRandomValue) * CellSize, GroundY, (row + randomValue) * CellSize);
        var isInRiver = MathF.Abs(position.Z - Props.RiverAt(position.X)) < RiverDistance;
        if (isInRiver) return;

        var rotation = Matrix4x4.CreateRotationY(randomValue * 6);
        var scale = Matrix4x4.CreateScale(0.8f + Dice.Hash(column + 9, row) * 0.6f);
        DrawMesh(painter, Props.Hill, Shaded, scale, position - Vector3.UnitY * 0.2f, Season.Hill);

        var hilltop = position + Vector3.UnitY * 0.7f;
        if (randomValue > 0.9f) DrawMesh(painter, Props.House, Shaded, rotation, hilltop, Color.White);
        else if (randomValue > 0.5f) DrawTree(painter, Props.RoundTreeLeaves, rotation * scale, hilltop);
        else if (randomValue > 0.15f) DrawTree(painter, Props.FirLeaves, rotation * scale, hilltop);
    }

    void DrawTree(Painter painter, Mesh leaves, in Matrix4x4 transform, Vector3 position)
    {
        DrawMesh(painter, Props.TreeTrunk, Shaded, transform, position, Color.White);
        DrawMesh(painter, leaves, Shaded, transform, position, Season.Leaves);
    }

    /// <param name="transform">Rotation and scale.</param>
    static void DrawMesh(Painter painter, Mesh mesh, Material material, in Matrix4x4 transform, Vector3 position, Color color) =>
        painter.Draw(mesh, material, transform * Matrix4x4.CreateTranslation(position), color);
}
