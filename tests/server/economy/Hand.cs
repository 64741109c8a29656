/*
 * Runs requests of one player directly against the handler tables of the world: forms are found by
 * path, commands by number. Post, Ask and Call differ in how they encode the request, and all
 * three go through Try, which turns a Refusal into null.
 */
using System.Text;
using Google.Protobuf;
using Newtonsoft.Json.Linq;
using Snoutkin.Protocol;
using Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Server.Tests;

/// <summary>What a player's client would ask the servers, without a client: each call runs the handler itself. A refusal is null.</summary>
public sealed class Hand(Player player)
{
    public Player Player => player;
    public World World => player.World;
    public int Island => player.Record<IslandRecord>().Id;
    public long Energy => player.Amount(PropertyType.Energy);
    public long Coins => player.Amount(PropertyType.Money);

    public JObject? Post(string path, string form = "") =>
        Try(() => World.Features.Forms[path].Handle(player, Form.Parse(Encoding.UTF8.GetBytes(form))));

    public TRsp? Ask<TRsp>(CMD command, IMessage request) where TRsp : class, IMessage =>
        Try(() => (TRsp)World.Features.Commands[(int)command].Handle(player, request));

    /// <summary>
    /// These handlers take serialized bytes, where those behind Ask take the message object itself.
    /// </summary>
    public TRsp? Call<TRsp>(Pb.CMD command, object request) where TRsp : class =>
        Try(() => (TRsp)World.Features.LegacyCommands[(int)command](player, ProtocolHelper.Serialize(request)!));

    /// <summary>
    /// Other exceptions, such as a failed cast to the wrong TRsp, still reach the caller and are
    /// not mistaken for a refusal.
    /// </summary>
    private static T? Try<T>(Func<T> ask) where T : class
    {
        try
        {
            return ask();
        }
        catch (Refusal)
        {
            return null;
        }
    }
}
