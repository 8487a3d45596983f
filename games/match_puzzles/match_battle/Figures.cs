namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Creates the figures of the hero and the enemies, and sorts them so that those lower on the screen are in front.</summary>
static class Figures
{
    // Drawing orders of everything that is in front of all figures.
    public const int ShieldOrder = 800;
    public const int SkillOrder = 850;
    public const int HealthBarOrder = 900;

    /// <param name="node">The node on which the figure stands. Its feet are at the node's position.</param>
    /// <param name="head">Name of the emoji that is the figure's head.</param>
    public static Figure Make(Node node, string head, Color coat, float height)
    {
        var figure = new Figure { Head = Art.Emoji(head), Coat = coat, Size = new(height * 0.8f, height) };
        return node.AddChild("Figure").At(0, height / 2).Add(figure);
    }

    /// <summary>Returns the drawing order of a figure that stands on this node. It is always below <see cref="ShieldOrder"/>.</summary>
    public static int OrderAt(Node node) => 100 - (int)(node.Position2D.Y * 10);
}
