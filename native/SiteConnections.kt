package com.quorvel.app

import com.facebook.react.modules.network.OkHttpClientProvider
import java.io.IOException
import java.net.Inet6Address
import java.net.InetAddress
import java.util.concurrent.Semaphore
import java.util.concurrent.TimeUnit
import okhttp3.ConnectionPool
import okhttp3.CookieJar
import okhttp3.Dns
import okhttp3.Interceptor
import okhttp3.MediaType
import okhttp3.OkHttpClient
import okhttp3.Protocol
import okhttp3.Request
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/** How requests, pictures and the live connection reach the site. */
object SiteConnections {
  /** For every client that React Native makes from now on. */
  fun install() {
    OkHttpClientProvider.setOkHttpClientFactory {
      // They share its dispatcher, where React Native looks for what it cancels.
      val client = OkHttpClientProvider.createClientBuilder()
        .connectTimeout(10, TimeUnit.SECONDS)
        .dns(Ipv4First)
        .build()
      val questions = client.newBuilder()
        .cookieJar(CookieJar.NO_COOKIES)
        // They share one connection. A phone without signal loses it, and nobody says so.
        .pingInterval(15, TimeUnit.SECONDS)
        .connectionPool(ConnectionPool())
        .build()
      val uploads = client.newBuilder()
        .cookieJar(CookieJar.NO_COOKIES)
        // Each has a connection of its own: the next one doesn't inherit what may be lost.
        .protocols(listOf(Protocol.HTTP_1_1))
        .connectionPool(ConnectionPool(0, 1, TimeUnit.SECONDS))
        .build()
      client.newBuilder()
        // Pictures wait as long as on an iPhone, and then get another connection.
        .readTimeout(60, TimeUnit.SECONDS)
        .addInterceptor(Sorter(questions, uploads))
        .build()
    }
  }
}

/**
 * Questions to the site have a time limit, uploads and pictures have none. Those may fill a slow
 * network for minutes, and a ping that waits behind them would end them.
 */
private class Sorter(
  private val questions: OkHttpClient,
  private val uploads: OkHttpClient,
) : Interceptor {
  /** Uploads wait for each other here: in OkHttp's own queue, questions would wait with them. */
  private val uploadPlaces = Semaphore(5)

  override fun intercept(chain: Interceptor.Chain): Response {
    val limit = chain.call().timeout().timeoutNanos()
    if (limit > 0) return send(chain, questions, limit)
    if (chain.request().body == null) return chain.proceed(chain.request())
    widenQueue(1)
    uploadPlaces.acquireUninterruptibly()
    try {
      return send(chain, uploads, limit)
    } finally {
      uploadPlaces.release()
      widenQueue(-1)
    }
  }

  /** Each upload makes up for the place that it takes from the site's other requests. */
  @Synchronized
  private fun widenQueue(count: Int) {
    uploads.dispatcher.maxRequestsPerHost += count
  }

  private fun send(chain: Interceptor.Chain, client: OkHttpClient, limit: Long): Response {
    // It was canceled while it waited for others, which a new call knows nothing of.
    if (chain.call().isCanceled()) throw IOException("Canceled")
    val call = client.newCall(sendOnce(chain.request()))
    call.timeout().timeout(limit, TimeUnit.NANOSECONDS)
    return call.execute()
  }
}

/** Some networks hand out IPv6 addresses that lead nowhere, and OkHttp tries one after the other. */
private object Ipv4First : Dns {
  override fun lookup(hostname: String): List<InetAddress> =
    Dns.SYSTEM.lookup(hostname).sortedBy { it is Inet6Address }
}

/**
 * OkHttp repeats a request by itself when a connection that was used before closes without an answer,
 * also one that has paid for something by then. It never does so with a body that says it can be
 * written only once.
 */
private fun sendOnce(request: Request): Request {
  val body = request.body ?: return request
  return request.newBuilder().method(request.method, OneShotBody(body)).build()
}

private class OneShotBody(private val body: RequestBody) : RequestBody() {
  override fun contentType(): MediaType? = body.contentType()

  override fun contentLength(): Long = body.contentLength()

  override fun isOneShot(): Boolean = true

  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
}
