using Whale.TapGames.TowerStacking;

namespace Whale.Tests.Games;

public class TowerStackingTests
{
    readonly Play play = Play.Open(new TowerStackingScene()).Tap("开始");

    BaGameManager Game => play.Get<BaGameManager>();
    internal GameTrial GameTrial => new(play, Place, () => Game.CurrentLevel) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    Node? InHand => Game.Node.Children.FirstOrDefault(piece => piece.FindChild("Way down"));

    [Fact]
    public void A_child_who_looks_builds_several_floors_and_more_than_blind_taps()
    {
        var (looking, guessing) = (new List<int>(), new List<int>());
        for (var round = 0; round < 3; round++)
        {
            looking.Add(Build(Place));
            guessing.Add(Build(child => child.TapBlindly()));
        }
        Assert.InRange(looking.Average(), 4, 30);
        Assert.InRange(guessing.Average(), 0, looking.Average() / 2);

        var floors = looking.Concat(guessing).ToList();
        foreach (var (setting, kept) in (ReadOnlySpan<(string, int)>)
            [("HighestLevel", floors.Max()), ("TotalGamesPlayed", floors.Count), ("TotalLevelsBuilt", floors.Sum()), ("Achievement_0", 1), ("Achievement_4", 0)])
            Assert.Equal(kept, play.World.Settings.GetInt(setting));
    }

    [Fact]
    public void The_pieces_of_one_game_are_gone_in_the_next()
    {
        play.Wait(0.5f).Tap(Key.Space).Wait(1.6f).Tap(Key.Space).Wait(1.6f).Tap(Key.Escape).Wait(3);
        Assert.Empty(Game.Node.Children);
        play.Tap("开始").Wait(1);
        Assert.Equal(InHand, Game.Node.Children.Single());
    }

    /// <summary>Builds each floor from two pillars and a platform.</summary>
    void Place(SimulatedChild child)
    {
        var piece = InHand;
        if (!piece)
        {
            lastX = float.NaN;
            return;
        }
        var lying = Game.Node.Children.Where(other => other != piece).ToList();
        var (pillars, below) = (lying.Count % 3, lying.LastOrDefault(other => other.Name == "Platform"));
        var center = below ? below.Position2D.X : 0;
        var goal = pillars switch { 0 => center - 1.6f, 1 => center + 1.6f, _ => (lying[^1].Position2D.X + lying[^2].Position2D.X) / 2 };
        if (MathF.Abs(Ahead(piece, child.Reaction) - goal) < 0.3f) child.Tap(Key.Space);
    }

    float Ahead(Node piece, float delay)
    {
        var x = piece.Position2D.X;
        var speed = (x - lastX) / 0.1f;
        lastX = x;
        return x + speed * delay;
    }

    float lastX;

    int Build(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(600, () => want(child), until: () => !Game.IsPlaying);
        var floors = Game.CurrentLevel;
        play.Wait(2.5f).Tap("再试一次");
        return floors;
    }
}
