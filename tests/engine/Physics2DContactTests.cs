namespace Whale.Tests.Engine;

/// <summary>Tests when 2D colliders report that they begin or stop touching. The boxes are 1 unit wide, unless a width is given.</summary>
public class Physics2DContactTests
{
    /// <summary>Seconds in which several physics steps run, so that all new contacts are reported.</summary>
    const float SeveralSteps = 0.1f;

    /// <summary>All reported contacts, such as "ship meets rock" and "ship leaves rock".</summary>
    readonly List<string> contacts = [];

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Kinematic_bodies_report_each_contact_once_to_both_sides(bool areTriggers, bool hasRockBody)
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "ship", x: -3, areTriggers).Add(new Body2D { Type = BodyType.Kinematic });
            var rock = AddReportingBox(scene, "rock", x: 0, areTriggers);
            if (hasRockBody) rock.Add(new Body2D { Type = BodyType.Kinematic });
        });
        var ship = play.Get("ship");
        play.Wait(SeveralSteps);
        Assert.Empty(contacts);

        ship.Position2D = new(-0.5f, 0); // overlaps the rock
        play.Wait(SeveralSteps);
        Assert.Equal(["rock meets ship", "ship meets rock"], contacts.Order());

        contacts.Clear();
        ship.Position2D = new(3, 0);
        play.Wait(SeveralSteps);
        Assert.Equal(["rock leaves ship", "ship leaves rock"], contacts.Order());
    }

    [Fact]
    public void Adjacent_triggers_dont_touch()
    {
        const float width = 0.5f;
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 4; i++)
            {
                var box = AddReportingBox(scene, $"box {i}", x: i * width, isTrigger: true, width);
                box.Add(new Body2D { Type = BodyType.Kinematic });
            }
        });
        play.Wait(SeveralSteps);
        Assert.Empty(contacts);
    }

    [Fact]
    public void A_contact_is_reported_to_the_colliders_node_and_to_its_body()
    {
        var play = Play.Scene(scene =>
        {
            // The plane has no collider itself, but two children with colliders.
            var plane = scene.AddChild("plane");
            plane.Add(new Body2D { Type = BodyType.Kinematic });
            plane.Add(new ContactRecorder(contacts));
            AddReportingBox(plane, "tail", x: 1.5f, isTrigger: true);
            AddReportingBox(plane, "nose", x: 2, isTrigger: true);
            AddReportingBox(scene, "bird", x: 5, isTrigger: true);
        });
        // The bird begins at x = 4.5. Now the nose ends at 4.7, and the tail at 4.2.
        play.Get("plane").Position2D = new(2.2f, 0);
        play.Wait(SeveralSteps);
        Assert.Equal(["bird meets nose", "nose meets bird", "plane meets bird"], contacts.Order());
    }

    [Fact]
    public void Reenabling_a_collider_reports_its_contacts_again()
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "bike", x: 0, isTrigger: true).Add(new Body2D { Type = BodyType.Kinematic });
            AddReportingBox(scene, "ground", x: 0, isTrigger: false);
        });
        play.Wait(SeveralSteps);
        contacts.Clear();

        var bikeCollider = play.Get("bike").Get<BoxCollider2D>()!;
        bikeCollider.IsEnabled = false;
        bikeCollider.IsEnabled = true;
        play.Wait(SeveralSteps);
        Assert.Equal(["bike leaves ground", "bike meets ground", "ground leaves bike", "ground meets bike"], contacts.Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bullet_used_up_by_one_pin_misses_the_next_one(bool isDestroyed)
    {
        var play = Play.Scene(scene =>
        {
            // All three are at the same position, so the bullet would hit both pins.
            AddReportingBox(scene, "pin", x: 0, isTrigger: true);
            AddReportingBox(scene, "pin", x: 0, isTrigger: true);
            var bullet = AddReportingBox(scene, "bullet", x: 0, isTrigger: true);
            bullet.Add(new Body2D { Type = BodyType.Kinematic });
            bullet.Add(new Bullet { IsDestroyedByContact = isDestroyed });
        });
        play.Wait(SeveralSteps);
        Assert.Single(contacts, contact => contact == "pin meets bullet");
    }

    /// <summary>Hits only once. The first contact either destroys its node or disables its collider.</summary>
    sealed class Bullet : Component
    {
        public bool IsDestroyedByContact { get; init; }

        protected override void OnContactStart(Contact contact)
        {
            if (IsDestroyedByContact) Node.Destroy();
            else contact.OwnCollider.IsEnabled = false; // the collider of the bullet
        }
    }

    [Fact]
    public void A_ball_hits_one_brick_of_a_row_at_a_time()
    {
        const float brickWidth = 0.85f;
        const int ballCount = 20;
        for (var i = 0; i < ballCount; i++)
        {
            // Each ball hits the row at another position around the seam between two bricks, which is at x = 0.425.
            var ballX = 0.33f + i * 0.01f;
            var play = Play.Scene(scene =>
            {
                foreach (var brickX in new[] { -brickWidth, 0, brickWidth })
                    scene.AddImmovableBox(new(brickX, 0), new(brickWidth, 0.5f)).Name = "brick";
                var ball = scene.AddElasticBall(new(ballX, -2), velocity: new(0, 12));
                ball.Add(new ContactRecorder(contacts));
            });
            play.Wait(0.3f);
        }
        Assert.Equal(ballCount, contacts.Count(contact => contact == "ball meets brick"));
    }

    [Fact]
    public void A_landing_box_reports_where_it_touches_the_floor()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddImmovableBox(Vector2.Zero, new(4, 1));
            scene.AddFallingBox(new(1, 1.5f)).With(new Lander());
        });
        play.Wait(3);
        var landing = play.Get<Lander>().Landing;
        Assert.Equal(Vector3.UnitY, landing.Normal);
        // The box touches the floor with its whole lower side. The reported point may be anywhere on this side, even at its end.
        var middleOfLowerSide = new Vector3(1, 0.5f, 0);
        const float middleToEnd = 0.5f;
        var middleToPoint = Vector3.Distance(middleOfLowerSide, landing.Point);
        Assert.InRange(middleToPoint, 0, middleToEnd + 0.1f);
    }

    /// <summary>Stores its last contact.</summary>
    sealed class Lander : Component
    {
        public Contact Landing { get; private set; }

        protected override void OnContactStart(Contact contact) => Landing = contact;
    }

    [Fact]
    public void Objects_on_a_canvas_move_in_its_units_and_dont_meet_the_world()
    {
        const float width = 80;
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "box in the world", x: 0, isTrigger: true).Add(new Body2D { Type = BodyType.Kinematic });
            var canvas = scene.AddChild("canvas").Add<Canvas>().Node;
            AddReportingBox(canvas, "slot", x: 0, isTrigger: true, width);
            var fruit = AddReportingBox(canvas, "fruit", x: -300, isTrigger: true, width);
            fruit.Add(new Body2D { GravityScale = 0, Velocity = new(300, 0) });
        });

        // The fruit moves by 300 - 80 points until it touches the slot, which takes 0.73 seconds.
        play.Wait(0.7f);
        Assert.Empty(contacts);
        play.Wait(0.2f);
        Assert.Equal(["fruit meets slot", "slot meets fruit"], contacts.Order());
    }

    /// <summary>Adds a box of height 1 that adds its contacts to <see cref="contacts"/>.</summary>
    Node AddReportingBox(Node parent, string name, float x, bool isTrigger, float width = 1) =>
        parent.AddChild(name).At(x, 0)
            .With(new BoxCollider2D { IsTrigger = isTrigger, Size = new(width, 1) })
            .With(new ContactRecorder(contacts));

    sealed class ContactRecorder(List<string> contacts) : Component
    {
        protected override void OnContactStart(Contact contact) => contacts.Add($"{Node} meets {contact.OtherNode}");
        protected override void OnContactEnd(Contact contact) => contacts.Add($"{Node} leaves {contact.OtherNode}");
    }
}
