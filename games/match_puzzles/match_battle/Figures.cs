namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Creates the figures of the hero and the enemies, and sorts them so that those lower on the screen are in front.</summary>
static class Figures
{
    public static Figure Make(Node node, string head, Color coat, float height) =>
        node.AddChild("Figure").At(0, height / 2).Add(new Figure { Head = Art.Emoji(head), Coat = coat, Size = new(height * 0.8f, height) });

    public static int OrderAt(Node node) => 100 - (int)(node.Position2D.Y * 10);
}
