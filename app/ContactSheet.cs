namespace Whale.App;

/// <summary>Draws pictures side by side, each above its name.</summary>
static class ContactSheet
{
    const int Columns = 8;

    /// <summary>A short word can find thousands of pictures, too many for one sheet. <c>--art</c> prints the codes of all.</summary>
    const int MaxPictures = 160;

    const float CellWidth = 240;
    const float CellHeight = 200;
    const float PictureSize = 130;

    /// <summary>About this many letters are as wide as the font size.</summary>
    const float LettersPerFontSize = 1.7f;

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
                var width = PictureSize * MathF.Min(1, art.Size.X / art.Size.Y); // A tall picture is narrower, so that it fits.
                art.Paint(canvas, left + (CellWidth - width) / 2, top + 20, width);
                var fontSize = MathF.Min(20, CellWidth * LettersPerFontSize / name.Length); // Long names have to fit into the cell.
                Art.DrawText(canvas, name, left + CellWidth / 2, top + 180, fontSize, Weight.Bold, Color.White);
            }
        });
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
    }
}
