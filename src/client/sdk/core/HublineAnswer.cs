/*
 * Posts bytes to the log server and turns the reply into a protobuf message. Post gathers status,
 * error text and body into one value, and Read parses that value or logs the reason and gives
 * null, so callers have a single failure case to handle.
 */
using System.Net.Http.Headers;
using Google.Protobuf;

namespace Snoutkin.Client;

/// <summary>What came back for a message to the log server.</summary>
public readonly record struct HublineAnswer(int Status, string Error, byte[] Body)
{
    private const int UsualSeconds = 60, MostBytes = 1 << 20;

    /// <summary>
    /// An empty body is no success even with a good status: a 304 without bytes passes IsGood and
    /// still fails here.
    /// </summary>
    public bool IsSuccess => IsGood(Status) && Error.Length == 0 && Body.Length > 0;

    public static bool IsGood(int status) => status is (>= 200 and < 300) or 304;

    /// <param name="body">Belongs to the request from now on.</param>
    public static async Task<HublineAnswer> Post(string address, HttpContent body, float seconds = UsualSeconds)
    {
        // Disposes the body on the early return too, when nothing is sent.
        using var own = body;
        // A refused address gives status 0, which Read treats like a request that got no reply.
        if (!HublineCoreConfig.IsSafe(address))
            return new HublineAnswer(0, "this address may not have it", []);
        using var request = WebRequest.Send(HttpMethod.Post, address, body, seconds: seconds, mostBytes: MostBytes);
        await request.Finished;
        return new HublineAnswer(request.Status, request.Error, request.Bytes);
    }

    public static HttpContent Bytes(byte[] bytes) => new ByteArrayContent(bytes) { Headers = { ContentType = new MediaTypeHeaderValue("application/octet-stream") } };

    /// <summary>Reads the reply, or says in the log why there is none.</summary>
    public T? Read<T>(MessageParser<T> parser, ITKLogger logger, string what) where T : class, IMessage<T>
    {
        // A lambda in a struct can't capture its members, hence the local copy.
        int length = Body.Length;
        if (IsSuccess)
        {
            try
            {
                logger.Debug(() => $"{what} response length: {length}");
                var reply = parser.ParseFrom(Body);
                logger.Info(() => $"{what} response: {MessageLog.Describe(reply)}");
                return reply;
            }
            catch (InvalidProtocolBufferException e)
            {
                logger.Warn(e);
            }
        }
        else
        {
            logger.Warn(Status == 0 ? $"{what} response is null" : $"{what} failed. status code: {Status}, msg: {Error}");
        }
        return null;
    }
}
