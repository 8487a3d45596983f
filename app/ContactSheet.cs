namespace Whale.App;

/// <summary>Draws pictures side by side, each above its name.</summary>
static class ContactSheet
{
    const int Columns = 8;
    const int MaxPictures = 160;
    const float Width = 240;
    const float Height = 200;
    const float PictureSize = 130;

    public static void Save(IReadOnlyList<(string Name, Art Art)> pictures, string file)
    {
        var shown = pictures.Take(MaxPictures).ToArray();
        var rows = (shown.Length + Columns - 1) / Columns;
        var sheet = Art.Draw(Width * Columns, Height * rows, canvas =>
        {
            canvas.Clear(new SkiaSharp.SKColor(0xFF4A6A96));
            for (var i = 0; i < shown.Length; i++)
            {
                var (left, top) = (i % Columns * Width, i / Columns * Height);
                var (name, art) = shown[i];
                var width = PictureSize * MathF.Min(1, art.Size.X / art.Size.Y);
                art.Paint(canvas, left + (Width - width) / 2, top + 20, width);
                Art.DrawText(canvas, name, left + Width / 2, top + 180, MathF.Min(20, Width * 1.7f / name.Length), Weight.Bold, Color.White);
            }
        });
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
    }
}
