namespace Whale.Tests.Engine;

/// <summary>What plain shapes look like in the window.</summary>
public class PainterTests
{
    [Theory]
    [InlineData(100)]
    [InlineData(900)]
    public void A_disc_is_round_at_any_size(float size)
    {
        var photo = Play.Open(new Disc(size)).Look();
        var reach = size / 2 * 0.7071f;
        foreach (var (x, y) in new[] { (1, 1), (1, -1), (-1, 1), (-1, -1) })
        {
            Assert.Equal(Color.White, At(x * (reach - 4), y * (reach - 4)));
            Assert.NotEqual(Color.White, At(x * (reach + 4), y * (reach + 4)));
        }

        Color At(float x, float y) => photo[(int)(1200 + x), (int)(540 + y)];
    }

    sealed class Disc(float size) : GameScene
    {
        protected override void Build() => Drawing(new Plate { Radius = size }, size, size);
    }
}
