using Whale.Dichoptic.Tadpole;

namespace Whale.Tests.Games;

public class TadpoleTests
{
    static readonly Vector2 Home = new(0, -2);

    readonly Play play = Play.Open(new TadpoleScene()).Tap("开始").Wait(0.7f);

    XxTadpoleController Tadpole => play.Get<XxTadpoleController>();
    List<XxFrogController> Frogs => play.World.FindAll<XxFrogController>();
    XxFrogController Mother => Frogs.Single(frog => frog.isMother);
    bool IsFound => play.Texts.Contains("找到妈妈了！");

    internal GameTrial GameTrial => new(play, Lead, () => play.World.FindNode("Confetti") ? 1 : 0);

    void Lead(SimulatedChild child)
    {
        if (!IsFound) child.Drag(Tadpole, Mother);
    }

    [Fact]
    public void A_child_brings_the_tadpole_to_its_mother_wherever_she_sits()
    {
        var child = new SimulatedChild(play);
        var positions = new HashSet<float>();
        for (var turn = 0; turn < 20; turn++)
        {
            positions.Add(Mother.Node.Position2D.X);
            Assert.InRange(child.Play(10, () => child.Drag(Tadpole, Mother), until: () => IsFound), 0.7f, 3);
            play.Wait(2.2f);
            Assert.False(IsFound);
            Assert.Equal((Home, 3), (Tadpole.Node.Position2D, Frogs.Count));
        }
        Assert.Equal([-4, 0, 4], positions.Order());
    }

    [Fact]
    public void A_child_who_looks_opens_all_flowers_and_random_frogs_hardly_any()
    {
        var (blind, dice) = (new SimulatedChild(play, delay: 0), new Dice(1));
        var feasts = GameTrial.Run(blind, () => blind.Drag(Tadpole, dice.Pick(Frogs)));
        var child = new SimulatedChild(play);
        Assert.InRange(GameTrial.Run(child, () => Lead(child)), MathF.Max(5, feasts * 3), 20);
    }

    [Fact]
    public void A_wrong_frog_sends_the_tadpole_back_until_the_finger_grabs_it_again()
    {
        var wrong = play.World.Pointer.ScreenPositionOf(Frogs.First(frog => !frog.isMother).Node);
        play.Down(Tadpole).MoveTo(wrong).Wait(0.1f).MoveTo(wrong - new Vector2(0, 50)).Wait(0.6f);
        Assert.Equal(Home, Tadpole.Node.Position2D);
        play.MoveTo(wrong).Wait(0.1f).Up();
        Assert.Equal(Home, Tadpole.Node.Position2D);
        Assert.False(IsFound);
    }

    [Fact]
    public void A_flower_opens_only_halfway_after_a_mistake()
    {
        var flower = play.Get<Flowers>().All[0];
        Bring(Frogs.First(frog => !frog.isMother));
        Bring(Mother);
        Assert.Equal(0.65f, flower.UniformScale, 0.01f);
        play.Wait(2);
        Bring(Mother);
        Assert.Equal(1, flower.UniformScale, 0.01f);

        void Bring(XxFrogController frog) => play.Down(Tadpole).MoveTo(play.World.Pointer.ScreenPositionOf(frog.Node)).Wait(0.1f).Up().Wait(0.8f);
    }

    [Fact]
    public void The_back_key_ends_the_celebration_for_good()
    {
        play.Down(Tadpole).MoveTo(play.World.Pointer.ScreenPositionOf(Mother.Node)).Wait(0.1f);
        Assert.True(IsFound);
        play.Up().Tap(Key.Escape).Wait(3);
        Assert.Empty(Frogs);
        Assert.Contains("开始", play.Texts);
    }
}
