namespace Whale.MatchPuzzles.FruitBoss;

/// <summary>Text that shows the combo count. It appears where fruits vanish.</summary>
public sealed class FrComboText : Component
{
    /// <summary>Whether the text bounces before it disappears.</summary>
    public bool enableAnimation = true;

    Label text = null!;

    protected override void OnCreate()
    {
        text = Node.Get<Label>()!;
        Node.UniformScale = 0;
    }

    /// <param name="position">World position. The text stays within the screen.</param>
    public void ShowCombo(int comboCount, Vector3 position)
    {
        text.Text = $"{comboCount} 连击!";
        var canvasPosition = Canvas.ScreenToCanvas(World.Viewport.WorldToScreen(position));
        var farthestPosition = (Screen.Size - text.Size) / 2;
        Node.StopTweens();
        Node.LocalPosition2D = Vector2.Clamp(canvasPosition, -farthestPosition, farthestPosition);
        Node.UniformScale = 0.5f;
        if (!enableAnimation)
        {
            Node.ScaleTo(1.3f, 0.15f).ThenStart(Node.ScaleTo(0, 0.2f).Delay(0.5f));
            return;
        }
        Node.ScaleTo(1.5f, 0.2f).Ease(Ease.OutBack)
            .ThenStart(Node.ScaleTo(1, 0.1f).Ease(Ease.InOut))
            .ThenStart(Node.ScaleTo(0, 0.3f).Ease(Ease.InBack).Delay(0.7f));
    }
}
