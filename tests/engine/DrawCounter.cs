namespace Whale.Tests.Engine;

/// <summary>Counts how often it is drawn, which shows whether something hides it.</summary>
sealed class DrawCounter : Drawable
{
    public int Draws { get; private set; }

    protected override void Draw(Painter painter) => Draws++;
}
