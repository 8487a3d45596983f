namespace Whale.Jumps.TwoBalls;

/// <summary>Draws endless trees on both sides, and clouds and balloons in the background.</summary>
public sealed class Skyscape : Drawable
{
    const float RowHeight = 5;
    const int Reach = 5;
    const float TreeX = 12.5f;

    static readonly Material Soft = new() { SelfIllumination = 0.5f };

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        var middle = (int)MathF.Floor(Camera.Position.Y / RowHeight);
        for (var row = middle - Reach; row <= middle + Reach; row++) DrawRow(painter, row);
    }

    /// <summary>Draws a row of the background. A row looks the same each time it comes into view.</summary>
    void DrawRow(Painter painter, int row)
    {
        var (side, chance) = (row % 2 == 0 ? -1 : 1, Angles.Wrap(row * 137.5f) / 360);
        var position = new Vector3(side * (5 + 14 * chance) + MathF.Sin((float)(Time.Now * 0.2 + row)), row * RowHeight, 8 + chance * 14);
        var isBalloon = row % 3 == 0;
        var mesh = isBalloon ? Props.Balloons[Math.Abs(row / 3) % Props.Balloons.Length] : Props.Cloud;
        painter.Draw(mesh, Soft, Matrix4x4.CreateScale(isBalloon ? 1.1f : 1.5f) * Matrix4x4.CreateTranslation(position));
        painter.Draw(Props.Trunk, Soft, Matrix4x4.CreateTranslation(TreeX, row * RowHeight, 1.5f));
        painter.Draw(Props.Trunk, Soft, Matrix4x4.CreateScale(-1, 1, 1) * Matrix4x4.CreateTranslation(-TreeX, row * RowHeight, 1.5f));
    }
}
