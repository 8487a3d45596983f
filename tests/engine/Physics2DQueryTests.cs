namespace Whale.Tests.Engine;

/// <summary>Tests which 2D colliders are at a position, in a circle or on a ray.</summary>
public class Physics2DQueryTests
{
    /// <summary>Distance of a star's tips from its centre.</summary>
    const float StarRadius = 2;

    [Fact]
    public void Queries_find_colliders_at_their_current_positions()
    {
        var play = OpenRunnerCoinAndWall();
        var physics = play.World.Physics2D;

        Assert.Equal(["wall"], NamesOf(physics.OverlapPoint(new(4.4f, 0.4f))));
        Assert.Equal(["coin"], NamesOf(physics.OverlapCircle(new(2, 0.9f), radius: 0.5f)));

        // The coin ends at x = 2.5, and the wall begins at 3.5.
        Vector2 betweenCoinAndWall = new(3, 0);
        Assert.Equal(["coin", "wall"], NamesOf(physics.OverlapCircle(betweenCoinAndWall, radius: 0.6f)));
        Assert.Empty(physics.OverlapCircle(betweenCoinAndWall, radius: 0.4f));

        var wallBounds = play.Get("wall").Get<Collider>()!.Bounds;
        Assert.Equal(new(3.5f, -0.5f, 0), wallBounds.Min);
        Assert.Equal(new(4.5f, 0.5f, 0), wallBounds.Max);
    }

    [Fact]
    public void A_ray_ignores_triggers_and_the_collider_in_which_it_starts()
    {
        var play = OpenRunnerCoinAndWall();
        var physics = play.World.Physics2D;
        Vector2 insideRunner = default;

        var hit = physics.Raycast(insideRunner, Vector2.UnitX)!.Value;
        Assert.Equal("wall", hit.Collider.Node.Name);
        Assert.Equal(3.5f, hit.Distance);
        Assert.Null(physics.Raycast(insideRunner, Vector2.UnitY));
    }

    /// <summary>Opens a scene with three boxes of size 1: a runner at x = 0, a coin at x = 2, and a wall at x = 4.</summary>
    static Play OpenRunnerCoinAndWall()
    {
        var play = Play.Scene(scene =>
        {
            AddBox(scene, "runner", x: 0, isTrigger: false);
            AddBox(scene, "coin", x: 2, isTrigger: true);
            AddBox(scene, "wall", x: 0, isTrigger: false);
        });
        // No physics step follows this move. Queries must find the wall at its new position all the same.
        play.Get("wall").Position2D = new(4, 0);
        return play;
    }

    static void AddBox(Node scene, string name, float x, bool isTrigger) =>
        scene.AddChild(name).At(x, 0).Add(new BoxCollider2D { IsTrigger = isTrigger });

    static IEnumerable<string> NamesOf(List<Collider> colliders) => colliders.Select(collider => collider.Node.Name).Order();

    // ---- Polygons ----

    /// <param name="waist">Distance of the star's inner corners from its centre, divided by that of its tips.</param>
    [Theory]
    [InlineData(5, 0.4f)]
    [InlineData(12, 1)] // A polygon with 24 equal sides, which isn't concave.
    [InlineData(30, 0.9f)]
    public void A_polygon_contains_only_the_points_inside_its_outline(int tips, float waist)
    {
        var star = Play.Scene(scene => AddStar(scene, tips, waist)).Get<PolygonCollider>();
        Assert.True(star.Contains(Vector2.Zero));
        Assert.True(star.Contains(new Vector2(0, StarRadius - 0.1f)));
        Assert.False(star.Contains(new Vector2(0, StarRadius + 0.1f)));

        // Between two tips, the star has an inner corner. It contains this point only if the corner is farther out.
        const float distanceFromCenter = 1.85f;
        var angleOfInnerCorner = 90 + 180f / tips;
        var pointBetweenTips = Angles.Direction(angleOfInnerCorner) * distanceFromCenter;
        var innerRadius = StarRadius * waist;
        var isCornerFartherOut = innerRadius > distanceFromCenter;
        Assert.Equal(isCornerFartherOut, star.Contains(pointBetweenTips));
    }

    [Theory]
    [InlineData(5, 0.4f)]
    [InlineData(12, 1)]
    [InlineData(30, 0.9f)]
    public void A_ball_lands_on_the_topmost_tip_of_a_polygon(int tips, float waist)
    {
        const float ballRadius = 0.5f;
        var play = Play.Scene(scene =>
        {
            AddStar(scene, tips, waist);
            scene.AddChild("ball").At(0, 4)
                .With(new CircleCollider { Radius = ballRadius })
                .With(new Body2D { CanRotate = false });
        });
        play.Wait(0.7f);
        Assert.Equal(StarRadius + ballRadius, play.Get("ball").Position2D.Y, 0.05f);
    }

    /// <summary>Adds a star at (0, 0). Its first tip points up.</summary>
    static void AddStar(Node scene, int tips, float waist)
    {
        var angleBetweenCorners = 180f / tips;
        var corners = new Vector2[tips * 2];
        for (var i = 0; i < corners.Length; i++)
        {
            var isTip = i % 2 == 0;
            var distanceFromCenter = isTip ? StarRadius : StarRadius * waist;
            corners[i] = Angles.Direction(90 + i * angleBetweenCorners) * distanceFromCenter;
        }
        scene.AddChild("star").Add(new PolygonCollider { Points = corners });
    }
}
