namespace Whale.App;

/// <summary>Draws pictures side by side, each above its name.</summary>
static class ContactSheet
{
    const int Columns = 8;

    /// <summary>At most this many pictures are on the sheet. <c>--art</c> can find thousands, and prints the codes of all.</summary>
    const int MaxPictures = 160;

    const float CellWidth = 240;
    const float CellHeight = 200;
    const float PictureSize = 130;

    /// <summary>The font size, divided by the average width of a letter.</summary>
    const float FontSizePerLetterWidth = 1.7f;

    public static void Save(IReadOnlyList<(string Name, Art Art)> pictures, string file)
    {
        var shownPictures = pictures.Take(MaxPictures).ToArray();
        var rows = (shownPictures.Length + Columns - 1) / Columns;
        var sheet = Art.Painted(CellWidth * Columns, CellHeight * rows, canvas =>
        {
            canvas.Clear(new SkiaSharp.SKColor(0xFF4A6A96));
            foreach (var (index, (name, art)) in shownPictures.Index())
            {
                var left = index % Columns * CellWidth;
                var top = index / Columns * CellHeight;
                // A tall picture is narrower, so that it fits.
                var widthFraction = MathF.Min(1, art.Size.X / art.Size.Y);
                var width = PictureSize * widthFraction;
                art.Paint(canvas, left + (CellWidth - width) / 2, top + 20, width);
                var largestFittingSize = CellWidth * FontSizePerLetterWidth / name.Length;
                var fontSize = MathF.Min(20, largestFittingSize);
                Art.DrawText(canvas, name, left + CellWidth / 2, top + 180, fontSize, Weight.Bold, Color.White);
            }
        });
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
    }
}
