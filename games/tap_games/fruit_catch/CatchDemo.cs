namespace Whale.TapGames.FruitCatch;

/// <summary>Shows how to catch falling fruit: hold an arrow button to move the monster.</summary>
sealed class CatchDemo : Demo
{
    const float Caught = 0.8f;

    static readonly Art Apple = Art.Emoji("red-apple");

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var monster = new Vector2(-230 + 280 * PressProgress, -90);
        if (LoopProgress < Caught) painter.Draw(Apple, Rect.Around(new(50, float.Lerp(200, -60, LoopProgress / Caught)), new(100)));
        painter.Draw(LoopProgress < Caught ? Props.Hungry : Props.Eating, Rect.Around(monster, new(220, 195)));
        DrawButton(painter, new(330, -110), Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, new(330, -110));
    }
}
