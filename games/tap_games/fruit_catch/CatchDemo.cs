namespace Whale.TapGames.FruitCatch;

/// <summary>Shows how to catch falling fruit: hold an arrow button to move the monster.</summary>
sealed class CatchDemo : Demo
{
    /// <summary>The monster catches the apple after this fraction of the demo.</summary>
    const float CatchProgress = 0.8f;

    static readonly Vector2 ButtonPosition = new(330, -110);

    static readonly Art Apple = Art.Emoji("red-apple");

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var isCaught = LoopProgress >= CatchProgress;
        if (!isCaught)
        {
            var appleY = float.Lerp(200, -60, LoopProgress / CatchProgress);
            painter.Draw(Apple, Rect.Around(new(50, appleY), new(100)));
        }
        var monsterPosition = new Vector2(-230 + 280 * PressProgress, -90);
        painter.Draw(isCaught ? Props.Eating : Props.Hungry, Rect.Around(monsterPosition, new(220, 195)));
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }
}
