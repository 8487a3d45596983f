namespace Whale.Jumps.TwoBalls;

/// <summary>Draws endless trees on both sides, and clouds and balloons in the background.</summary>
public sealed class TreesAndClouds : Drawable
{
    const float RowHeight = 5;

    /// <summary>Number of rows that are drawn above the camera, and also below it.</summary>
    const int VisibleRows = 5;

    /// <summary>Horizontal distance from the middle to the trees.</summary>
    const float TreeX = 12.5f;

    const float TreeZ = 1.5f;

    static readonly Material HalfSelfLit = new() { SelfIllumination = 0.5f };

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        var cameraRow = (int)MathF.Floor(Camera.Position.Y / RowHeight);
        for (var row = cameraRow - VisibleRows; row <= cameraRow + VisibleRows; row++) DrawRow(painter, row);
    }

    /// <summary>Draws a row of the background. A row looks the same each time it comes into view.</summary>
    void DrawRow(Painter painter, int row)
    {
        var rowY = row * RowHeight;
        var isBalloon = row % 3 == 0;
        var mesh = isBalloon ? Props.Balloons[Math.Abs(row / 3) % Props.Balloons.Length] : Props.Cloud;
        var scale = Matrix4x4.CreateScale(isBalloon ? 1.1f : 1.5f);

        // A number from 0 to 1 that looks random, but depends only on the row.
        var variation = Angles.Wrap(row * 137.5f) / 360;
        var side = row % 2 == 0 ? -1 : 1;
        var sway = MathF.Sin(Time.AnimationNow * 0.2f + row);
        var position = new Vector3(side * (5 + 14 * variation) + sway, rowY, 8 + variation * 14);
        painter.Draw(mesh, HalfSelfLit, scale * Matrix4x4.CreateTranslation(position));

        var mirroring = Matrix4x4.CreateScale(-1, 1, 1);
        painter.Draw(Props.LeafyTrunk, HalfSelfLit, Matrix4x4.CreateTranslation(TreeX, rowY, TreeZ));
        painter.Draw(Props.LeafyTrunk, HalfSelfLit, mirroring * Matrix4x4.CreateTranslation(-TreeX, rowY, TreeZ));
    }
}
