using Whale.TapGames.GarbageSorting;

namespace Whale.Tests.Games;

public class GarbageSortingTests
{
    readonly Play play = Play.Open(new GarbageSortingScene()).Tap("开始").Wait(1);

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: SortNextPiece, Score: () => Game.correctCount);

    ljflGameManager Game => play.Get<ljflGameManager>();
    List<ljflTrashItem> Pieces => play.World.FindAll<ljflTrashItem>().FindAll(piece => !piece.isBeingDestroyed);

    ljflTrashBin CorrectBin(ljflTrashItem piece) => Game.bins[(int)piece.trashType];
    ljflTrashBin WrongBin(ljflTrashItem piece) => Game.bins.First(bin => bin.binType != piece.trashType);

    void Drag(ljflTrashItem piece, Vector2 goal) => play.Down(piece).MoveTo(goal).Up();

    [Fact]
    public void A_child_sorts_one_batch_after_another()
    {
        const float maxSeconds = 60;
        var child = new SimulatedChild(play);
        for (var batch = 0; batch < 12; batch++)
        {
            Assert.InRange(Pieces.Count, 5, 10);
            var secondsNeeded = child.Play(maxSeconds, () => SortNextPiece(child), until: () => play.Texts.Contains("再来一批"));
            Assert.InRange(secondsNeeded, 5, 30);
            play.Wait(1).Tap("再来一批").Wait(1);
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
        var position = piece.Node.Position2D;
        var pieceCount = Pieces.Count;
        var wrongBin = play.World.Pointer.ScreenPositionOf(WrongBin(piece).Node);
        var besideBins = new Vector2(1200, 1000);
        foreach (var goal in new[] { wrongBin, besideBins })
        {
            Drag(piece, goal);
            play.Wait(1);
            Assert.True(Vector2.Distance(position, piece.Node.Position2D) < 1);
            Assert.Equal(pieceCount, Pieces.Count);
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
    public void The_right_bin_draws_attention_after_two_errors()
    {
        var piece = Pieces[0];
        var correctBin = CorrectBin(piece).Node;
        var wrongBin = play.World.Pointer.ScreenPositionOf(WrongBin(piece).Node);

        Drag(piece, wrongBin);
        play.Wait(0.8f);
        Assert.Equal(1, correctBin.EffectScale);

        Drag(piece, wrongBin);
        play.Wait(0.8f);
        play.Until(() => correctBin.EffectScale > 1.2f); // The bin pulses.
    }
}
