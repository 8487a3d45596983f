using Whale.TapGames.GarbageSorting;

namespace Whale.Tests.Games;

public class GarbageSortingTests
{
    readonly Play play = Play.Open(new GarbageSortingScene()).Tap("开始").Wait(1);

    internal GameTrial GameTrial => new(play, Sort, () => play.Get<ljflGameManager>().correctCount);

    List<ljflTrashItem> Pieces => play.World.FindAll<ljflTrashItem>().FindAll(piece => !piece.isBeingDestroyed);
    ljflTrashBin[] Bins => play.Get<ljflGameManager>().bins;

    [Fact]
    public void A_child_sorts_one_batch_after_another()
    {
        var child = new SimulatedChild(play);
        var counts = new HashSet<int>();
        for (var attempt = 0; attempt < 12; attempt++)
        {
            counts.Add(Pieces.Count);
            var seconds = child.Play(60, () => Sort(child), until: () => play.Texts.Contains("再来一批"));
            Assert.InRange(seconds, 5, 30);
            play.Wait(1).Tap("再来一批").Wait(1);
        }
        Assert.All(counts, count => Assert.InRange(count, 5, 10));
    }

    [Fact]
    public void A_piece_dropped_in_a_wrong_bin_or_beside_the_bins_goes_back()
    {
        var (piece, count) = (Pieces[0], Pieces.Count);
        var position = piece.Node.Position2D;
        var wrong = Bins.First(bin => bin.binType != piece.trashType);
        foreach (var goal in new[] { play.World.Pointer.ScreenPositionOf(wrong.Node), new(1200, 1000) })
        {
            play.Down(piece).MoveTo(goal).Up().Wait(1);
            Assert.True(Vector2.Distance(position, piece.Node.Position2D) < 1);
            Assert.Equal(count, Pieces.Count);
        }
        play.Tap(Key.Escape).Wait(1);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Pieces);
    }

    [Fact]
    public void The_right_bin_draws_attention_after_two_errors()
    {
        var piece = Pieces[0];
        var (own, wrong) = (Bins[(int)piece.trashType], Bins.First(bin => bin.binType != piece.trashType));
        DropWrongly();
        Assert.Equal(1, own.Node.EffectScale);
        DropWrongly();
        play.Until(() => own.Node.EffectScale > 1.2f);

        void DropWrongly() => play.Down(piece).MoveTo(play.World.Pointer.ScreenPositionOf(wrong.Node)).Up().Wait(0.8f);
    }

    void Sort(SimulatedChild child)
    {
        if (Pieces.FirstOrDefault() is { } piece) child.Drag(piece, Bins[(int)piece.trashType]);
    }
}
