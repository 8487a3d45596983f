namespace Whale.Dichoptic.TurningRows;

/// <summary>A row of pictures. The child can rotate each picture.</summary>
public sealed class IconRow : Drawable
{
    public const float VanishTime = 0.35f;

    const float Gap = 184;

    readonly List<qpdIcon> icons = [];

    /// <summary>Index of the row's vertical position. The lowest position is 0.</summary>
    public int Step { get; set; }

    /// <summary>Whether all pictures are at rest and look the same.</summary>
    public bool IsUniform => icons.TrueForAll(icon => !icon.isRotating && icon.LooksLike(icons[0]));

    public qpdIcon? FirstWrong => icons.Find(icon => !IsRight(icon));

    /// <summary>Returns whether this picture looks like most others in the row.</summary>
    public bool IsRight(qpdIcon icon) => icons.Count(icon.LooksLike) > icons.Count / 2;

    public void Add(int slot, qpdIcon icon)
    {
        icons.Add(icon);
        this.AddElement(Drawing(icon, Gap, Size.Y)).At((slot - (qpdIconSpawner.RowLength - 1) / 2f) * Gap, 0);
        icon.Node.UniformScale = 0;
        icon.ScaleTo(1, 0.25f).Ease(Ease.OutBack).Delay(slot * 0.03f);
    }

    public void Vanish()
    {
        foreach (var icon in icons)
        {
            icon.ShowBurst();
            icon.ScaleTo(0, 0.3f).Ease(Ease.InBack);
        }
        this.ShowFloatingText("+100");
        this.FadeTo(0, VanishTime).Then(Node.Destroy);
    }

    protected override void Draw(Painter painter)
    {
        painter.Shadow(Area.Moved(new Vector2(0, -8)), 60, 12, Theme.Ink.WithAlpha(0.2f));
        painter.RoundedRect(Area.Moved(new Vector2(0, -8)), 60, Theme.Edge(Theme.White));
        painter.RoundedRect(Area, 60, Theme.White);
    }
}
