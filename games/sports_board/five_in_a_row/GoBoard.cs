namespace Whale.SportsBoard.FiveInARow;

/// <summary>Shows the stones, and places a new one where the child touches the board. The lines of the board are one unit apart.</summary>
public sealed class GoBoard : Component
{
    /// <summary>Seconds in which a new stone shrinks to its size, as if it came down on the board.</summary>
    const float LandingSeconds = 0.15f;

    /// <summary>The stones, by the indices of their intersections in <see cref="BoardState"/>.</summary>
    readonly Dictionary<int, Node> stones = [];

    public GoGameManager game;
    public Template blackStone;
    public Template whiteStone;

    /// <summary>Marks the newest stone, so that the child notices the computer's move.</summary>
    public Node mark;

    protected override void OnCreate() => mark.Hide();

    protected override void OnPointerPress()
    {
        var isChildsTurn = game.CurrentPlayer == Player.Black;
        if (!isChildsTurn || game.IsTapLate) return;
        var fingerInWorld = World.Pointer.PositionInWorld;
        var fingerOnBoard = fingerInWorld - Node.Position2D;
        if (BoardState.SpotNear(fingerOnBoard) is { } spot) game.TryPlacePiece(spot);
    }

    public void PlacePiece(int spot, Player player)
    {
        var template = player == Player.Black ? blackStone : whiteStone;
        var stone = template.Instantiate(Node, new(BoardState.PositionOf(spot), 0));
        stones[spot] = stone;
        stone.UniformScale = 1.5f;
        stone.ScaleTo(1, LandingSeconds).Ease(Ease.Smooth);
        mark.LocalPosition2D = stone.LocalPosition2D;
        mark.Show();
        Sound.Play(player == Player.Black ? Sounds.Place : Sounds.Tick);
    }

    /// <summary>Makes the winning stones pulse one after another.</summary>
    public void ShowFive(IEnumerable<int> spots)
    {
        var delay = LandingSeconds;
        foreach (var spot in spots)
        {
            delay += 0.08f;
            stones[spot].PunchScale(1.4f).Delay(delay).Repeat(3);
        }
    }

    public void ClearBoard()
    {
        foreach (var stone in stones.Values) stone.Destroy();
        stones.Clear();
        mark.Hide();
    }
}
