namespace Whale.Tests.Engine;

/// <summary>Counts how often it is rendered, which shows whether another object hides it.</summary>
sealed class DrawCounter : Drawable
{
    public int Draws { get; private set; }

    protected override void Draw(Painter painter) => Draws++;
}
