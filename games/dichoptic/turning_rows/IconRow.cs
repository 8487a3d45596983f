namespace Whale.Dichoptic.TurningRows;

/// <summary>A row of pictures. The child can rotate each picture.</summary>
public sealed class IconRow : Drawable
{
    public const float VanishSeconds = 0.35f;

    /// <summary>Distance between the centres of neighbouring pictures.</summary>
    const float IconSpacing = 184;

    const float CornerRadius = 60;

    readonly List<qpdIcon> icons = [];

    /// <summary>Vertical position of the row. 0 is the lowest position, and each new row moves the others up by 1.</summary>
    public int HeightIndex { get; set; }

    /// <summary>Whether all pictures are at rest and look the same.</summary>
    public bool IsUniform => icons.TrueForAll(icon => !icon.isRotating && icon.LooksLike(icons[0]));

    /// <summary>The first picture that the child still has to rotate, or null.</summary>
    public qpdIcon? FirstWrongIcon => icons.Find(icon => !LooksLikeMost(icon));

    /// <summary>Returns whether this picture looks like most others in the row.</summary>
    public bool LooksLikeMost(qpdIcon icon)
    {
        var alikeCount = icons.Count(icon.LooksLike);
        return alikeCount > icons.Count / 2;
    }

    /// <param name="slot">Index of the picture's position in the row, from left to right.</param>
    public void Add(int slot, qpdIcon icon)
    {
        icons.Add(icon);
        var middleSlot = (qpdIconSpawner.RowLength - 1) / 2f;
        var iconElement = Drawing(icon, width: IconSpacing, height: Size.Y);
        this.AddElement(iconElement).At((slot - middleSlot) * IconSpacing, 0);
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
        this.ShowFloatingText($"+{qpdIconSpawner.PointsPerRow}");
        this.FadeTo(0, VanishSeconds).Then(Node.Destroy);
    }

    protected override void Draw(Painter painter)
    {
        // A darker copy of the row, of which only the lower edge stays visible. It makes the row look thick.
        var lowerEdge = Area.Moved(new Vector2(0, -8));
        painter.Shadow(lowerEdge, CornerRadius, blur: 12, Theme.Ink.WithAlpha(0.2f));
        painter.RoundedRect(lowerEdge, CornerRadius, Theme.DarkerShade(Theme.White));
        painter.RoundedRect(Area, CornerRadius, Theme.White);
    }
}
