namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>Puts somebody on the ground, in front of who stands further back.</summary>
static class Figures
{
    public static Figure Make(Node node, string head, Color coat, float height) =>
        node.AddChild("Figure").At(0, height / 2).Add(new Figure { Head = Art.Icon(head), Coat = coat, Size = new(height * 0.8f, height) });

    public static int OrderAt(Node node) => 100 - (int)(node.Position2D.Y * 10);
}
