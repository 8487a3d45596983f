namespace Whale.Runners.TrunkRunner;

/// <summary>
/// Hills, trees and houses along a river, far below the tree trunk on which the animal runs. The valley follows the camera.
/// </summary>
public sealed class Valley : Drawable
{
    const float Level = -9;
    const float CellSize = 9.5f;
    const float Reach = 57;
    const float RoomOfRiver = 7.5f;

    static readonly Material Soft = new();
    static readonly Material Ground = new() { SelfIllumination = 1 };

    public required Camera Camera { get; init; }

    public Season Season
    {
        get;
        set => (field, Camera.Background) = (value, value.Haze);
    } = Season.All[0];

    protected override void Draw(Painter painter)
    {
        var eye = Camera.Node.Position;
        Put(Mesh.Plane, Ground, Matrix4x4.CreateScale(300, 1, 300), eye with { Y = Level }, Season.Ground);
        for (var x = MathF.Floor(eye.X / Props.RiverLength) - 2; x <= MathF.Floor(eye.X / Props.RiverLength) + 2; x++)
            Put(Props.River, Ground, Matrix4x4.Identity, new(x * Props.RiverLength, Level + 0.02f, 0), Color.White);
        for (var z = 0; z * CellSize < Reach; z++)
        {
            // Distant rows need more cells to fill the screen.
            var half = (int)MathF.Ceiling((15 + z * CellSize * 0.55f) / CellSize);
            var middle = (int)MathF.Floor(eye.X / CellSize);
            for (var x = middle - half; x <= middle + half; x++) DrawCell(x, z - 1);
        }

        void DrawCell(int x, int z)
        {
            var chance = Dice.Hash(x, z);
            var position = new Vector3((x + Dice.Hash(z, x + 5)) * CellSize, Level, (z + chance) * CellSize);
            if (MathF.Abs(position.Z - Props.RiverAt(position.X)) < RoomOfRiver) return;
            var rotation = Matrix4x4.CreateRotationY(chance * 6);
            var size = Matrix4x4.CreateScale(0.8f + Dice.Hash(x + 9, z) * 0.6f);
            Put(Props.Hill, Soft, size, position - Vector3.UnitY * 0.2f, Season.Hill);
            if (chance > 0.9f) Put(Props.House, Soft, rotation, position + Vector3.UnitY * 0.7f, Color.White);
            else if (chance > 0.15f) PutTree(chance > 0.5f ? Props.RoundTree : Props.Fir, rotation * size, position + Vector3.UnitY * 0.7f);
        }

        void PutTree(Mesh leaves, in Matrix4x4 rotation, Vector3 at)
        {
            Put(Props.Stump, Soft, rotation, at, Color.White);
            Put(leaves, Soft, rotation, at, Season.Leaves);
        }

        void Put(Mesh mesh, Material material, in Matrix4x4 rotation, Vector3 at, Color color) =>
            painter.Draw(mesh, material, rotation * Matrix4x4.CreateTranslation(at), color);
    }
}
