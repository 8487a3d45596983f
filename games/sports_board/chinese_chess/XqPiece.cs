namespace Whale.SportsBoard.ChineseChess;

/// <summary>A piece on the board. It is larger and glows while it is selected.</summary>
public sealed class XqPiece : Component
{
    const float SelectedScale = 1.15f;

    public Picture disc;
    public Picture icon;
    public Picture glow;
    public Label letter;

    public void Initialize(PieceKind piece)
    {
        disc.Art = Props.DiscOf(piece);
        icon.Art = piece.Icon;
        letter.Text = piece.Name;
        IsSelected = false;
    }

    public bool IsSelected
    {
        set
        {
            glow.Node.IsActive = value;
            Node.ScaleTo(value ? SelectedScale : 1, 0.12f).Ease(Ease.OutBack);
        }
    }
}
