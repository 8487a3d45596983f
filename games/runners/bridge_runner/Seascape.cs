namespace Whale.Runners.BridgeRunner;

/// <summary>The sea far below the bridge, with islands and boats in summer and ice in winter. It follows the camera.</summary>
public sealed class Seascape : Drawable
{
    const float Level = -11;
    const float CellSize = 15;
    const int Reach = 4;
    const int FlakeCount = 70;

    static readonly Material Calm = new();
    static readonly Material Foam = new() { SelfIllumination = 1, Color = Color.White.WithAlpha(0.45f) };
    static readonly Material Water = new() { SelfIllumination = 1, HasFog = false };
    static readonly Material Snow = new() { SelfIllumination = 1 };
    static readonly Color Summer = Color.Hex("#4CB7EE");
    static readonly Color Winter = Color.Hex("#7DB6E0");

    public required Node Camera { get; init; }

    public bool IsWinter { get; set; }

    protected override void Draw(Painter painter)
    {
        var sight = Vector3.Transform(Vector3.UnitZ, Camera.Rotation);
        var center = Camera.Position + sight * ((Level - Camera.Position.Y) / sight.Y);
        painter.Draw(Mesh.Plane, Water, Matrix4x4.CreateScale(1500, 1, 1500) * Matrix4x4.CreateTranslation(center), IsWinter ? Winter : Summer);
        var (column, row) = ((int)MathF.Floor(center.X / CellSize), (int)MathF.Floor(center.Z / CellSize));
        for (var x = column - Reach; x <= column + Reach; x++)
            for (var z = row - Reach; z <= row + Reach; z++) DrawCell(painter, x, z);
        if (IsWinter) DrawSnow(painter);
    }

    /// <summary>
    /// Draws one cell of the sea. Its objects depend only on the cell, so they are the same each time it comes into view.
    /// </summary>
    void DrawCell(Painter painter, int x, int z)
    {
        var chance = Dice.Hash(x, z);
        var position = new Vector3((x + Dice.Hash(z, x + 5)) * CellSize, Level, (z + chance) * CellSize);
        var sway = MathF.Sin((float)(Time.Now % 100 * 1.2 + chance * 6)) * 0.15f;
        var turn = Matrix4x4.CreateRotationY(chance * 6);
        if (chance < 0.4f) Put(IsWinter ? Props.Iceberg : Props.Island, Calm, turn, position);
        else if (chance < 0.55f) Put(Props.Boat, Calm, turn, position + Vector3.UnitY * sway);
        for (var i = 1; i < 4; i++)
            Put(Props.Wave, Foam, Matrix4x4.Identity, position + new Vector3(i * 4.3f % 9 + sway * 3, 0.05f, i * 3.7f));

        void Put(Mesh mesh, Material material, Matrix4x4 rotation, Vector3 at) => painter.Draw(mesh, material, rotation * Matrix4x4.CreateTranslation(at));
    }

    void DrawSnow(Painter painter)
    {
        for (var i = 0; i < FlakeCount; i++)
        {
            var fall = (float)(Time.Now * 0.12 + i * 0.618) % 1;
            var position = new Vector3((i * 0.37f % 1 - 0.5f) * 30 + MathF.Sin(fall * 9 + i), (0.5f - fall) * 18, 14 + i * 0.71f % 1 * 14);
            painter.Draw(Mesh.LowPolySphere, Snow, Matrix4x4.CreateScale(0.16f) * Matrix4x4.CreateTranslation(Vector3.Transform(position, Camera.LocalToWorld)));
        }
    }
}
