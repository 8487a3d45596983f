using Whale.TapGames.GarbageSorting;

namespace Whale.Tests.Games;

public class GarbageSortingTests
{
    readonly Play play = Play.Open(new GarbageSortingScene()).Tap("开始").Wait(1);

    ljflGameManager Game => play.Get<ljflGameManager>();

    /// <summary>The pieces of rubbish that aren't in a bin yet.</summary>
    List<ljflTrashItem> Pieces => play.World.FindAll<ljflTrashItem>().FindAll(piece => !piece.isBeingDestroyed);

    bool IsWon => play.Texts.Contains("再来一批");

    ljflTrashBin CorrectBin(ljflTrashItem piece) => Game.bins.Single(bin => bin.binType == piece.trashType);
    ljflTrashBin WrongBin(ljflTrashItem piece) => Game.bins.First(bin => bin.binType != piece.trashType);

    [Fact]
    public void A_child_sorts_one_batch_after_another()
    {
        const int batches = 12;
        const float maxSeconds = 60;
        var child = new SimulatedChild(play);
        for (var batch = 0; batch < batches; batch++)
        {
            Assert.InRange(Pieces.Count, 5, 10);
            var secondsNeeded = child.Play(maxSeconds, () => SortNextPiece(child), until: () => IsWon);
            Assert.InRange(secondsNeeded, 5, 30);

            play.Wait(1);
            play.Tap("再来一批").Wait(1);
        }
    }

    void SortNextPiece(SimulatedChild child)
    {
        var piece = Pieces.FirstOrDefault();
        if (piece) child.Drag(piece, CorrectBin(piece));
    }

    [Fact]
    public void A_piece_dropped_in_a_wrong_bin_or_beside_the_bins_goes_back()
    {
        var piece = Pieces[0];
        var initialPosition = piece.Node.Position2D;
        var initialCount = Pieces.Count;

        Drag(piece, ScreenPositionOf(WrongBin(piece)));
        AssertPieceIsBack();

        var aboveAllBins = new Vector2(1200, 1000);
        Drag(piece, aboveAllBins);
        AssertPieceIsBack();

        void AssertPieceIsBack()
        {
            play.Wait(1);
            var distance = Vector2.Distance(initialPosition, piece.Node.Position2D);
            Assert.InRange(distance, 0, 1);
            Assert.Equal(initialCount, Pieces.Count);
        }
    }

    [Fact]
    public void The_rubbish_is_gone_when_the_child_leaves_the_round()
    {
        play.Tap(Key.Escape).Wait(1);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Pieces);
    }

    [Fact]
    public void The_right_bin_pulses_after_two_errors()
    {
        var piece = Pieces[0];
        var wrongBinPosition = ScreenPositionOf(WrongBin(piece));
        var correctBin = CorrectBin(piece).Node;

        Drag(piece, wrongBinPosition);
        play.Wait(0.8f);
        Assert.Equal(1, correctBin.EffectScale);

        Drag(piece, wrongBinPosition);
        play.Wait(0.8f);
        play.Until(() => correctBin.EffectScale > 1.2f);
    }

    [Fact]
    public void The_guide_hand_shows_the_bin_of_the_piece_that_the_child_has_taken()
    {
        var otherPiece = Pieces.First(piece => piece.Node != GuidedPiece);
        play.Down(otherPiece).Wait(0.1f);
        Assert.Equal(otherPiece.Node, GuidedPiece);

        play.Up().Wait(1);
        Assert.Equal(otherPiece.Node, GuidedPiece);
    }

    Node GuidedPiece => play.Get<GuideHand>().Target;

    void Drag(ljflTrashItem piece, Vector2 screenPosition)
    {
        play.Down(piece);
        play.MoveTo(screenPosition);
        play.Up();
    }

    Vector2 ScreenPositionOf(ljflTrashBin bin) => play.World.Viewport.ScreenPositionOf(bin.Node);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        // The guide hand is already dragging a piece. A child who copied only the rest of this movement could take another piece.
        play.Until(() => !play.Get<GuideHand>().IsPressing);
        return new(play, Act: SortNextPiece, Score: () => Game.correctCount);
    }
}
