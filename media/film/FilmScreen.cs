namespace Whale.Media.Film;

/// <summary>Shows a film as large as possible in its box, with black bars if the aspect ratio differs.</summary>
public sealed class FilmScreen : Drawable
{
    Node loadingRing = null!;

    public FilmPlayer? Film { get; set; }

    protected override void OnCreate() => loadingRing = LoadingRing.On(this);
    protected override void OnUpdate() => loadingRing.IsActive = Film && Film.IsLoading;

    protected override void Draw(Painter painter)
    {
        var picture = Film ? Film.Picture : null;
        if (picture == null)
        {
            painter.Fill(Area, Color.Black);
            return;
        }
        var pictureArea = Fit(Film!.Size, Area);
        var needsBars = Vector2.Distance(pictureArea.Size, Area.Size) > 1;
        if (needsBars) painter.Fill(Area, Color.Black);
        painter.Draw(picture, pictureArea);
    }

    /// <summary>Fits a picture into the centre of an area, as large as possible and without distorting it.</summary>
    public static Rect Fit(Vector2 picture, Rect area)
    {
        var scale = MathF.Min(area.Size.X / picture.X, area.Size.Y / picture.Y);
        var halfSize = picture * scale / 2;
        return new Rect(area.Center - halfSize, area.Center + halfSize);
    }
}
