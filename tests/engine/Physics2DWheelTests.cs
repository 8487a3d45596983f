namespace Whale.Tests.Engine;

/// <summary>Tests a bike that drives over hills. The motors of its two wheels never stop.</summary>
public class Physics2DWheelTests
{
    /// <summary>Distance of a wheel from the middle of the bike.</summary>
    const float WheelDistance = 0.8f;

    [Fact]
    public void A_bike_drives_over_hills_on_its_wheels()
    {
        var play = Play.Scene(AddBikeAndHills);
        play.Wait(10);
        var bike = play.Get("bike");
        Assert.InRange(bike.Position2D.X, 30, 60);
        Assert.All(bike.Children, wheel => Assert.Equal(WheelDistance, MathF.Abs(wheel.LocalPosition2D.X), 0.01f));
    }

    [Fact]
    public void The_wheels_stand_still_when_the_bikes_body_is_disabled()
    {
        var play = Play.Scene(AddBikeAndHills);
        play.Wait(10);
        var bike = play.Get("bike");
        bike.Get<Body2D>()!.IsEnabled = false;
        play.Wait(0.1f);
        var wheelPositions = bike.Children.Select(wheel => wheel.Position2D).ToList();

        play.Wait(1);
        Assert.Equal(wheelPositions, bike.Children.Select(wheel => wheel.Position2D));
    }

    [Fact]
    public void Worlds_on_several_threads_dont_disturb_each_other()
    {
        // The same ride takes place in eight worlds at once, and ends at the same position in each.
        var positions = new Vector2[8];
        Parallel.For(0, positions.Length, i =>
        {
            var play = Play.Scene(AddBikeAndHills);
            play.Wait(10);
            positions[i] = play.Get("bike").Position2D;
        });
        Assert.Single(positions.Distinct());
    }

    static void AddBikeAndHills(Node scene)
    {
        var hills = Enumerable.Range(-10, 200).Select(x => new Vector2(x, MathF.Sin(x * 0.4f)));
        scene.AddChild("ground").Add(new EdgeCollider { Points = [.. hills] });

        var bike = scene.AddChild("bike").At(0, 2)
            .With(new Body2D { Mass = 2 })
            .With(new BoxCollider2D { Size = new(2 * WheelDistance, 0.4f) });
        AddWheel(bike, -WheelDistance);
        AddWheel(bike, WheelDistance);
    }

    static void AddWheel(Node bike, float x) =>
        bike.AddChild("wheel").At(x, -0.6f)
            .With(new Body2D())
            .With(new CircleCollider { Radius = 0.35f, Friction = 1 })
            .With(new WheelJoint { IsMotorOn = true, MotorSpeed = -900, SpringRate = 4 });
}
