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
        var area = picture == null ? default : Fit(Film!.Size, Area);
        if (Vector2.Distance(area.Size, Area.Size) > 1) painter.Fill(Area, Color.Black);
        if (picture != null) painter.Draw(picture, area);
    }

    /// <summary>Fits a picture into the centre of an area, as large as possible and without distorting it.</summary>
    public static Rect Fit(Vector2 picture, Rect area)
    {
        var half = picture * MathF.Min(area.Size.X / picture.X, area.Size.Y / picture.Y) / 2;
        return new Rect(area.Center - half, area.Center + half);
    }
}
